/*
 * Words what people who focus at the same time learn of each other, and the invitations sent out
 * of a running session. Both invitations go through liveInvitation and differ only in their last
 * sentence, a link or a code. Where verb and pronoun change with the number, the functions choose
 * between whole wordings for one, two and more.
 */
import { countUpToTen } from "../counts";
import { mixedTitle } from "../direction";
import { peopleWho } from "./roomSessions";

function liveInvitation(room: string, others: number, way: string): string {
  // The leading space belongs to this part, so with nobody else present it vanishes whole and
  // leaves no double space before "على".
  const company = others > 0 ? ` مع ${countUpToTen(others, "person", "genitive")}` : "";
  return `أركّز الآن في غرفة «${room}»${company} على أوستريل. ${way}`;
}

/** What the user learns of those who focus at the same time, and they of the user. */
export const roomCompany = {
  waitingWithYou: (count: number) => `${peopleWho(count, "ينتظر", "ينتظران", "ينتظرون")} البداية معك`,
  stopWithOthers: (count: number) => {
    // One and two need sentences of their own, since the pronoun at the end changes along with the
    // verb.
    if (count === 1) return "شخص واحد يركّز حولك الآن… نكمل معه قليلًا؟";
    return count === 2
      ? "اثنان يركّزان حولك الآن… نكمل معهما قليلًا؟"
      : `${countUpToTen(count, "person")} يركّزون حولك الآن… نكمل معهم قليلًا؟`;
  },
  youHereWith: (count: number) => {
    if (count === 1) return "أنت هنا · مع شخص بدأ معك";
    // The dual verb is for exactly 2, as 1 has already returned; any other count takes the plural.
    const started = count === 2 ? "بدآ" : "بدؤوا";
    return `أنت هنا · مع ${countUpToTen(count, "person", "genitive")} ${started} معك`;
  },

  live: {
    inviteMessage: (room: string, others: number, link: string) =>
      liveInvitation(room, others, `انضم إليّ: ${link}`),
    inviteMessageCode: (room: string, others: number, code: string) =>
      liveInvitation(room, others, `انضم إليّ بالرمز ${code} في غرف التركيز.`),
  },

  ownIntention: {
    shown: (intention: string) => `يقرأ الآخرون: ${mixedTitle(intention)}`,
    hidden: "لا يقرأ الآخرون نيتك.",
    refused: "لا يمكن عرض نيتك للآخرين كما كتبتها. يظهر ضوؤك بلا نية.",
  },

  watch: {
    title: "نبّهني عندما يدخل أحد",
    hint: "يصلك إشعار عندما يبدأ أحد التركيز هنا.",
    needsPermission: "اسمح لأوستريل بالإشعارات في إعدادات جهازك، ثم حاول مجددًا.",
  },
};
