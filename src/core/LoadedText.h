#pragma once

/// The display form of a loaded text: "\n" breaks the line, "[FF0000]" opens a coloured run and "[-]" closes it.
std::string GetModifiedMessage(std::string text);
