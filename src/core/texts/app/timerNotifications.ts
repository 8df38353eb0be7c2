/*
 * Holds the Arabic texts the timer shows outside the app, as fixed strings and functions that fill
 * in rounds, times and the user's intention. Texts that may carry an intention pass through one
 * helper, which leaves it out when it is empty. The object keeps no state, and the vererazu texts
 * expose it again as their notifications group.
 */
import { countOf, wholeCount } from "@/core/texts/counts";
import { formatConfiguredVererazuDuration } from "@/core/texts/durations";

/** The intention is empty while the user keeps it off the lock screen. */
function withIntention(intention: string, text: string): string {
  // An empty string is falsy, so the text comes back unchanged, without a dangling label. The text
  // should bring its own closing punctuation, because the intention follows after just a space.
  return intention ? `${text} نيتك: ${intention}` : text;
}

/** The timer outside the app: notifications, their buttons and channels, and the live status. */
export const timerNotifications = {
  channels: {
    activeName: "حالة المؤقت",
    activeDescription: "تعرض الجولة الجارية ووقتها بلا صوت.",
    completionName: "نهاية الجولات",
    completionDescription: "تنبّهك بصوت عندما تنتهي جولة أو راحة.",
    quietName: "تنبيهات هادئة",
    quietDescription: "تذكيرات بلا صوت أثناء الراحة.",
    alarmName: "منبّه المؤقت",
    alarmDescription: "يرنّ في موعد نهاية الجولة أو الراحة.",
  },

  muteButton: "كتم الصوت",
  unmuteButton: "إعادة الصوت",
  extendFocusButton: "وقت إضافي",
  pauseButton: "إيقاف مؤقت",
  resumeButton: "متابعة",
  skipBreakButton: "تخطي الراحة",
  startFocusButton: "ابدأ التركيز",
  startNewCycleButton: "جلسة جديدة",
  startBreakButton: "ابدأ الراحة",
  stopAlarmButton: "أوقف المنبّه",
  ambientAudioButton: "أصوات التركيز",
  startFocusInAppButton: "ابدأ من التطبيق",
  continueInAppButton: "تابع في التطبيق",
  openAppButton: "افتح أوستريل",

  readyFocusTitle: "جولتك جاهزة",
  readyFocusBody: "ابدأ التركيز متى شئت.",
  liveFocusTitle: "تركيز",
  liveShortBreakTitle: "راحة قصيرة",
  liveLongBreakTitle: "راحة طويلة",
  focusOngoing: "أنت في تركيز الآن",
  shortBreakOngoing: "أنت في راحة قصيرة",
  longBreakOngoing: "أنت في راحة طويلة",
  liveOpenFocus: "المؤقت المفتوح",
  liveRound: (round: number, total: number) => `الجولة ${round} من ${total}`,
  // Prints the label even for an empty intention, unlike withIntention, so call it only when there
  // is one to show.
  liveIntention: (intention: string) => `نيتك: ${intention}`,
  pausedTimer: (value: string) => `متوقف مؤقتًا عند ${value}`,
  endsAt: (time: string) => `حتى الساعة ${time}`,
  quietTimerOngoing: "الوقت يمضي معك بهدوء.",

  roundCompleted: "اكتملت جولتك",
  focusCompletedFlower: "أزهر تركيزك. خذ راحتك القصيرة.",
  cycleCompletedTitle: "اكتملت جلستك، وبدأت راحتك",
  cycleCompletedWithoutBreakTitle: "اكتملت جلستك",
  // Takes minutes, not seconds. Rounds go through wholeCount before they are worded, while the
  // minutes go to the formatter as they are.
  cycleCompletedBody: (rounds: number, minutes: number) =>
    `${countOf(wholeCount(rounds), "focusRound")} · ${formatConfiguredVererazuDuration(minutes)} من التركيز. اترك العمل جانبًا قليلًا.`,

  openBreakResumedTitle: "انتهت الراحة، وعاد التركيز",
  openBreakResumedBody: (intention: string) => withIntention(intention, "المؤقت يعمل الآن."),
  openBreakEndedTitle: "انتهت راحتك",
  openBreakReadyBody: (intention: string) => withIntention(intention, "عُد إلى تركيزك متى شئت."),
  longBreakEnded: "انتهت راحتك الطويلة",
  longBreakBody: "ابدأ جلسة جديدة إن بقي في يومك متسع.",
  roundStarted: "بدأت جولتك التالية",
  intentionResumed: (intention: string) => withIntention(intention, "عُد إلى ما بين يديك."),
  shortBreakEnded: "انتهت راحتك القصيرة",
  // The round is the one about to start. It is printed as given, with nothing added to it.
  nextRoundReady: (round: number, intention: string) => withIntention(intention, `الجولة ${round} جاهزة.`),
  gentleRoundTitle: "جولتك التالية ما زالت تنتظرك",
  openGentleTitle: "تركيزك ما زال ينتظرك",
  gentleRoundBody: "عُد متى شئت، ولو لدقائق قليلة.",
  quietMoment: "لحظة هدوء",
  // The length follows the word for break and so needs the genitive, as in breakOf of the vererazu
  // texts.
  longFocusSuggestion: (minutes: number) => `ركّزت طويلًا. جرّب راحة ${countOf(minutes, "minute", "genitive")}.`,
};
