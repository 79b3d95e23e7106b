#include "localworld/Phrases.h"

#include "app/GameConstants.h"
#include "core/StringTable.h"
#include "localworld/DataSet.h"

namespace localworld {

/// What neighbours say, in the languages of `LanguageType`.
static constexpr const char* phrases[][12] = {
    {"パーティー番号は482913。一緒に行こう！", "우리 파티 번호는 482913이야. 같이 가자!",
     "我们的队伍号码是482913。一起来吧！", "Our party's number is 482913. Come along!",
     "我們的隊伍號碼是482913。一起來吧！", "หมายเลขปาร์ตี้ของเราคือ 482913 มาด้วยกันสิ!",
     "Le numéro de notre groupe est 482913. Viens avec nous !", "Unsere Gruppe hat die Nummer 482913. Komm mit!",
     "O número do nosso grupo é 482913. Vem connosco!", "Номер нашей группы — 482913. Идём с нами!",
     "El número de nuestro grupo es 482913. ¡Ven con nosotros!", "Nomor kelompok kami 482913. Ayo ikut!"},
    {"まだ一人入れるよ！", "아직 자리가 하나 있어!", "我们还有一个位置！", "We have a place left!",
     "我們還有一個位置！", "เรายังมีที่ว่างอยู่!", "Il nous reste une place !", "Wir haben noch einen Platz frei!",
     "Ainda temos um lugar!", "У нас ещё есть место!", "¡Nos queda un sitio!", "Masih ada satu tempat!"},
    {"任せてよ。", "나만 믿어.", "你可以信赖我。", "You can count on me.", "你可以信賴我。", "ไว้ใจฉันได้เลย",
     "Tu peux compter sur moi.", "Auf mich kannst du zählen.", "Podes contar comigo.", "На меня можно положиться.",
     "Puedes contar conmigo.", "Kamu bisa mengandalkanku."},
    {"Lamps of the Fensは誰でも歓迎だよ。", "Lamps of the Fens는 누구나 환영이야.", "Lamps of the Fens欢迎所有人。",
     "The Lamps of the Fens take everybody in.", "Lamps of the Fens歡迎所有人。", "Lamps of the Fens ต้อนรับทุกคน",
     "Les Lamps of the Fens accueillent tout le monde.", "Die Lamps of the Fens nehmen jeden auf.",
     "Os Lamps of the Fens acolhem toda a gente.", "Lamps of the Fens принимают всех.",
     "Los Lamps of the Fens acogen a todo el mundo.", "Lamps of the Fens menerima siapa saja."},
    {"いつでもどうぞ！", "언제든지!", "随时都行！", "Any time!", "隨時都行！", "ได้เสมอ!", "Avec plaisir !",
     "Jederzeit!", "Sempre às ordens!", "Обращайся!", "¡Cuando quieras!", "Kapan saja!"},
    {"こっちも準備できたよ。先頭は任せた！", "나도 준비됐어. 앞장서!", "我也好了。你带路吧！", "So am I. Lead on!",
     "我也好了。你帶路吧！", "ฉันก็พร้อม นำไปเลย!", "Moi aussi. Passe devant !", "Ich auch. Geh voran!",
     "Eu também. Vai à frente!", "Я тоже. Веди!", "Yo también. ¡Guía tú!", "Aku juga. Pimpin jalannya!"},
    {"こっちも。スープも詰めたよ。", "나도. 수프도 챙겼어.", "我也好了。汤也带上了。", "So am I. The soup is packed.",
     "我也好了。湯也帶上了。", "ฉันก็พร้อม ซุปก็เอามาแล้ว", "Moi aussi. La soupe est dans le sac.",
     "Ich auch. Die Suppe ist eingepackt.", "Eu também. A sopa já está na mochila.", "Я тоже. Суп упакован.",
     "Yo también. La sopa va en la mochila.", "Aku juga. Supnya sudah dibawa."},
    {"すぐ後ろにいるよ！", "바로 뒤에 있어!", "我就在你后面！", "Right behind you!", "我就在你後面！",
     "อยู่ข้างหลังเธอนี่แหละ!", "Juste derrière toi !", "Ich bin gleich hinter dir!", "Mesmo atrás de ti!",
     "Я сразу за тобой!", "¡Justo detrás de ti!", "Tepat di belakangmu!"},
    {"君もね！", "너도!", "你也是！", "You too!", "你也是！", "เธอก็เหมือนกัน!", "Toi aussi !", "Dir auch!",
     "Para ti também!", "И тебе!", "¡Igualmente!", "Kamu juga!"},
    {"こんにちは！ランプはどこから来るの？", "안녕! 등불은 어디서 오는 거야?", "你好！灯是从哪里来的？",
     "Hello! Where do the lamps come from?", "你好！燈是從哪裡來的？", "สวัสดี! โคมไฟพวกนี้มาจากไหนกันนะ?",
     "Salut ! D'où viennent les lampes ?", "Hallo! Woher kommen die Lampen?", "Olá! De onde vêm as lanternas?",
     "Привет! Откуда берутся фонари?", "¡Hola! ¿De dónde vienen los faroles?", "Halo! Dari mana asal lampu-lampu ini?"},
    {"こんにちは！誰かスープ持ってきた？", "안녕! 수프 가져온 사람?", "你好！有人带汤了吗？",
     "Hello! Did anybody bring soup?", "你好！有人帶湯了嗎？", "สวัสดี! มีใครเอาซุปมาบ้างไหม?",
     "Salut ! Quelqu'un a apporté de la soupe ?", "Hallo! Hat jemand Suppe dabei?", "Olá! Alguém trouxe sopa?",
     "Привет! Кто-нибудь принёс суп?", "¡Hola! ¿Alguien ha traído sopa?", "Halo! Ada yang bawa sup?"},
    {"ようこそ！お湯が沸いてるよ。", "어서 와! 물 끓고 있어.", "欢迎！水正烧着呢。", "Welcome! The kettle is on.",
     "歡迎！水正燒著呢。", "ยินดีต้อนรับ! กำลังต้มน้ำอยู่", "Bienvenue ! L'eau chauffe déjà.",
     "Willkommen! Das Teewasser kocht schon.", "Bem-vindo! A chaleira já está ao lume.",
     "Добро пожаловать! Чайник уже греется.", "¡Hola y adelante! El agua ya hierve.",
     "Selamat datang! Airnya sedang dimasak."},
    {"参った！ 一緒に行かせて。", "졌어! 나도 데려가 줘.", "我认输！让我跟你走吧。", "I yield! Let me come with you.",
     "我認輸！讓我跟你走吧。", "ฉันยอมแพ้! ให้ฉันไปด้วยนะ", "Je me rends ! Laisse-moi venir avec toi.",
     "Ich gebe auf! Lass mich mitkommen.", "Rendo-me! Deixa-me ir contigo.", "Сдаюсь! Возьми меня с собой.",
     "¡Me rindo! Déjame ir contigo.", "Aku menyerah! Biarkan aku ikut."},
};

std::string Translate(std::string_view said, std::string_view language) {
  constexpr auto asView = [](const char* text) { return std::string_view(text); };
  auto phrase = std::ranges::find_if(phrases, [&](auto& one) { return std::ranges::count(one, said, asView) > 0; });
  if (phrase == std::end(phrases)) return "";
  for (int32_t i = 0; i < std::ssize(*phrase); ++i) {
    if (GameConstants::ToLanguageCode(static_cast<LanguageType>(i)) == language) return (*phrase)[i];
  }
  return "";
}

std::string InLanguage(const std::string& english, LanguageType language) {
  static std::map<LanguageType, std::map<std::string, std::string>> known;
  auto [texts, isNew] = known.try_emplace(language);
  std::string file = fmt::format("localworld/web/{}/texts.txt", GameConstants::ToLanguageCode(language));
  if (isNew && std::filesystem::exists(file)) {
    for (auto& [line, key, text] : WordingLines(file)) texts->second[key] = text;
  }
  auto own = texts->second.find(english);
  return own == texts->second.end() ? english : own->second;
}

}  // namespace localworld
