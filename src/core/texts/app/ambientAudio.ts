/**
 * Supplies the Arabic wording for choosing, mixing and playing focus sounds and for listening to
 * the Quran beside them. Fixed labels are plain strings; labels that depend on a sound's title or
 * a percentage are functions, called once the value is known. The sound titles are held apart and
 * then placed in the exported object, and the ready mixes get their spoken label from a shared
 * helper as the module loads. Keys are ids for code to look up, so renaming one breaks its
 * lookups, while the Arabic values can be reworded freely.
 */
const sounds = {
  alpha10Hz: "موجات ألفا",
  beta14Hz: "موجات بيتا",
  brownNoise: "ضجيج بني",
  coffeeShop: "مقهى هادئ",
  eveningPiano: "بيانو المساء",
  fireplace: "نار المدفأة",
  forestBreeze: "نسيم الغابة",
  gamma40Hz: "موجات غاما",
  gentleStream: "جدول ماء",
  oceanWaves: "أمواج البحر",
  pinkNoise: "ضجيج وردي",
  quietCabin: "مقصورة طائرة",
  quietClock: "دقات ساعة",
  softBeat: "إيقاع خفيف",
  warmPad: "نغمة دافئة",
  windowRain: "مطر على النافذة",
};

/**
 * Builds the three texts of a ready mix from two, so that the spoken label can't drift from the
 * title and description on screen.
 */
function preset(title: string, description: string) {
  // The description brings its own full stop, so none is added. The title "راحة" with "نسيم وماء
  // بلا نغمات." gives "مزيج راحة، نسيم وماء بلا نغمات."
  return { title, description, accessibility: `مزيج ${title}، ${description}` };
}

/**
 * `sounds` is read while this object is being built, so its declaration has to stay above; moved
 * below, it would throw as the module loads.
 */
export const ambientAudio = {
  title: "أصوات التركيز",
  listeningTitle: "أصوات التركيز",
  open: "فتح أصوات التركيز",
  shortcutPause: "إيقاف الصوت مؤقتًا أو متابعته",
  muted: "مكتوم",
  playing: "يعمل",
  notPlaying: "متوقف",
  tile: {
    title: "أصوات التركيز",
    radio: "إذاعة القرآن",
    muted: "مكتوم",
    playing: "يعمل الآن",
    idle: "اختر صوتًا",
  },
  autoplayHint: {
    title: "عاد مزيجك السابق",
    action: "تغييره",
    accessibility: "عاد مزيجك السابق من الأصوات. تغيّره أو توقفه من زر أصوات التركيز.",
  },

  tabs: {
    label: "ما الذي تسمعه؟",
    sounds: "الأصوات",
    quran: "القرآن",
  },
  categories: {
    brainwaves: "نغمات مستمرة",
    nature: "الطبيعة",
    masking: "عزل الضوضاء",
    places: "أماكن",
    music: "موسيقى",
  },
  sounds,
  /** By sound id; most titles need no hint. */
  soundHints: {
    "ambient-3302": "نغمة نابضة 40 مرة في الثانية.",
    "ambient-3303": "نغمة نابضة 14 مرة في الثانية.",
    "ambient-3306": "نغمة نابضة 10 مرات في الثانية.",
    brownNoise: "صوت عميق ثابت يغطي ما حولك.",
    pinkNoise: "صوت ناعم ثابت، أخف من الضجيج البني.",
    quietCabin: "هدير منخفض كالذي تسمعه في رحلة طويلة.",
  } as Record<string, string>,
  /** What people also call a sound when they ask the companion for it. */
  soundNameAliases: {
    alpha10Hz: ["ألفا", "موجة ألفا", "ذبذبات ألفا", "ألفا 10 هرتز", "10 هرتز"],
    beta14Hz: ["بيتا", "موجة بيتا", "ذبذبات بيتا", "بيتا 14 هرتز", "14 هرتز"],
    gamma40Hz: ["غاما", "جاما", "موجات جاما", "موجة غاما", "ذبذبات غاما", "غاما 40 هرتز", "40 هرتز"],
    windowRain: ["مطر", "المطر", "صوت المطر", "أمطار", "قطرات المطر"],
    brownNoise: ["الضجيج البني", "ضوضاء بنية", "الضوضاء البنية", "نويز بني", "براون نويز"],
    forestBreeze: ["غابة", "صوت الغابة", "هواء", "الريح", "صوت الرياح", "نسيم"],
    gentleStream: ["نهر", "النهر", "صوت الماء", "ماء", "خرير الماء", "جدول"],
  },

  presetsSectionTitle: "مزيج جاهز",
  presets: {
    kickstart: preset("بداية نشطة", "نبض سريع مع ماء جارٍ."),
    noiseShield: preset("عزل الضوضاء", "ضجيج بني ومطر يغطيان ما حولك."),
    deepWork: preset("عمل عميق", "نغمة ثابتة ومطر بعيد."),
    studyReview: preset("مذاكرة", "نغمة هادئة مع نسيم خفيف."),
    quietCompany: preset("صحبة هادئة", "مقهى في يوم ماطر."),
    break: preset("راحة", "نسيم وماء بلا نغمات."),
  },
  recallCustomMix: "مزيجك السابق",
  presetReplaced: "حلّ المزيج الجاهز محل مزيجك.",
  undoPreset: "أعد مزيجي",

  nowPlaying: "يعمل الآن",
  nothingPlaying: "لا شيء يعمل الآن",
  listeningPaused: "الصوت متوقف مؤقتًا",
  listSeparator: "، ",
  showMixer: "إظهار مستويات الأصوات",
  hideMixer: "إخفاء مستويات الأصوات",
  pause: "إيقاف الصوت مؤقتًا",
  resume: "متابعة الصوت",
  stopAll: "إيقاف كل الأصوات",
  stopAllShort: "إيقاف الكل",
  // Takes the title people see, not the sound's key: "مطر على النافذة" gives "إزالة مطر على
  // النافذة", while "windowRain" would put English into the label.
  removeSound: (title: string) => `إزالة ${title}`,
  // Names the sound, because a mix can hold several levels at once and `volume.label` alone would
  // not tell them apart.
  soundLevel: (title: string) => `مستوى ${title}`,
  volume: {
    label: "مستوى الصوت",
    increase: "رفع الصوت",
    decrease: "خفض الصوت",
    // Expects a value already scaled to a hundred: 40 gives "40%", but 0.4 would give "0.4%".
    percentage: (percent: number) => `${percent}%`,
  },
  focusOnlyAuditionHint: "تسمعه الآن للتجربة، ثم يعمل مع جولات التركيز فقط.",
  pauseShortcutHint: "اضغط مطولًا على زر أصوات التركيز لإيقافها مؤقتًا.",

  downloadRequired: "يحتاج إلى تنزيل",
  downloading: "جارٍ التنزيل…",
  // The number is printed as it comes, without rounding. Two thirds passed as 66.666 would show
  // each of those decimals, so callers pass a whole number.
  downloadProgress: (percent: number) => `جارٍ التنزيل، ${percent}%`,
  downloaded: "محفوظ على جهازك",
  downloadFailed: "تعذّر تنزيل الصوت. تحقّق من الإنترنت وحاول مجددًا.",
  storageFull: "لا تكفي مساحة جهازك لهذا الصوت.",
  unavailable: "هذا الصوت غير متاح الآن.",
  maximumReached: "يكفي مزيجك 4 أصوات. أزل صوتًا لتضيف غيره.",

  recitationBanner: "تستمع إلى القرآن",
  recitationBannerStop: "إيقاف",
  recitationBannerStopLabel: "إيقاف إذاعة القرآن",
  recitationSoundsTitle: "أصوات تلائم التلاوة",
  /** Of a sound and of a whole mix. */
  quranIncompatible: "لا يمكن تشغيله مع التلاوة.",
  stopRecitation: "أوقف التلاوة",
  stopRecitationAndPlay: "أوقفها وشغّله",
};
