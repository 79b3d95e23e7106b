#pragma once

/// The picture of a resource bundle that holds a template with one; null when there is none.
TaskOf<std::shared_ptr<const Image>> LoadBundleImage(std::string path);
/// Shows it on an image that is hidden until then. Without a picture nothing happens.
Task ShowBundleImage(std::string path, Ref<Image> target);
