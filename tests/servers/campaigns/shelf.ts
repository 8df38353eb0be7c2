import uploads, { readProjectFile } from "../services/uploads";
import type { StandIn } from "../standIn";

const DAY_MS = 86_400_000;

/**
 * Tests can pick an entry by these ids instead of by its place in the list. They are text, not
 * numbers.
 */
export const CAMPAIGNS = {
  exams: "11",
  bar: "12",
  picture: "13",
  video: "14",
  primary: "15",
  cycle: "16",
  preview: "17",
};
/**
 * None of these ids is also a campaign's, so the two kinds cannot be mixed up by id.
 */
export const BANNERS = { url: "21", screen: "22", course: "23", content: "24", campaign: "25" };

/** Loosely typed, so that a test can also make it faulty. */
export type Published = { id: string } & Record<string, unknown>;

export const button = (type: string, label: string, value = "") => ({ type, label, value });

/**
 * The picture must already lie in `files`, under the name that `makeFiles.mts` gave it. Each call
 * reads and adds it again.
 */
function picture(server: StandIn, name: string): string {
  const bytes = readProjectFile(`tests/servers/campaigns/files/${name}.jpg`);
  return server.service(uploads).add(`campaigns/${name}.jpg`, bytes).url;
}

/**
 * Without other fields the campaign is open to all and has long begun; its end lies in about the
 * year 5138, beyond any clock a test is likely to set. Fields replace whole values: a list of
 * `buttons` takes the place of the default one and is not added to it.
 */
export function makeCampaign(id: string, fields: object = {}): Published {
  return {
    id,
    revision: 1,
    title: "خبر جديد",
    body: "أضفنا ما يساعدك على التركيز.",
    presentation: "modal",
    pushDestination: "campaign",
    audience: "all",
    platform: "all",
    minVersion: "0.0.0",
    startsAt: 0,
    endsAt: 100_000_000_000_000,
    priority: 50,
    maxViews: 3,
    cooldownHours: 24,
    imageUrl: null,
    buttons: [button("dismiss", "حسنًا")],
    ...fields,
  };
}

export function makeCampaigns(server: StandIn): Published[] {
  // One piece of a paragraph in `bodyRich`. The pieces are joined as they stand, so the spaces
  // between them belong to their texts.
  const run = (text: string, bold = false) => ({ text, bold });
  // Shared by the plain and the rich body of the first campaign, so that both give the same steps.
  const steps = ["وزّع موادّك على الأيام الباقية", "راجع بطاقاتك ربع ساعة كل صباح"];
  const film = server
    .service(uploads)
    .add("campaigns/film.mp4", readProjectFile("tests/servers/guided/files/film.mp4"));
  // The aspect ratios must fit the files: the picture of the week is 880 by 1100, which is 0.8,
  // and the film's cover is 960 by 540, which is 16 / 9. The first campaign ends 3 days after the
  // server's present time, and the last starts 30 days after it, so it is still to come.
  return [
    makeCampaign(CAMPAIGNS.exams, {
      title: "استعدّ لموسم الامتحانات",
      body: `بقيت أسابيع قليلة، وخطة صغيرة اليوم تريحك غدًا:\n\n1. ${steps[0]}\n2. ${steps[1]}`,
      bodyRich: {
        version: 1,
        blocks: [
          {
            type: "paragraph",
            runs: [run("بقيت أسابيع قليلة، "), run("وخطة صغيرة اليوم", true), run(" تريحك غدًا:")],
          },
          { type: "list", ordered: true, items: steps.map((step) => [run(step)]) },
        ],
      },
      imageUrl: picture(server, "exams"),
      endsAt: server.now() + 3 * DAY_MS,
      showCountdown: true,
      priority: 90,
      buttons: [button("screen", "خطّط لأسبوعك", "planning"), button("later", "لاحقًا")],
    }),
    makeCampaign(CAMPAIGNS.bar, {
      title: "حزمة بطاقات جديدة",
      body: "بطاقات جاهزة للمراجعة، تضيفها بلمسة.",
      presentation: "banner",
      buttons: [button("pack", "افتح الحزمة", "cp-1"), button("dismiss", "إغلاق")],
    }),
    makeCampaign(CAMPAIGNS.picture, {
      title: "أسبوع التركيز",
      body: "سبعة أيام، وجولة كل يوم.",
      imageUrl: picture(server, "week"),
      imageOnly: { version: 1, aspectRatio: 0.8 },
      buttons: [button("url", "اقرأ التفاصيل", `${server.origin}/campaign-page`)],
    }),
    makeCampaign(CAMPAIGNS.video, {
      title: "نصف دقيقة من الهدوء",
      body: "شاهد المقطع، ثم جرّب تأملًا كاملًا.",
      imageUrl: picture(server, "film"),
      video: { version: 1, url: film.url, aspectRatio: 16 / 9 },
      buttons: [button("content", "ابدأ التأمل", "p-302"), button("dismiss", "لا، شكرًا")],
    }),
    makeCampaign(CAMPAIGNS.primary, {
      title: "دورة جديدة",
      body: "ذاكر بذكاء في دروس قصيرة.",
      presentation: "none",
      pushDestination: "primary",
      buttons: [button("course", "افتح الدورة", "c-7")],
    }),
    makeCampaign(CAMPAIGNS.cycle, {
      title: "دورة كاملة، أحسنت",
      body: "اجعلها عادة: انظر كيف يكبر وقت تركيزك.",
      moments: ["cycle_complete"],
      buttons: [button("screen", "شاهد تقدّمك", "achievements"), button("later", "لاحقًا")],
    }),
    makeCampaign(CAMPAIGNS.preview, {
      title: "قريبًا: تحدّي الصيف",
      body: "هذه الرسالة لم تُنشر بعد.",
      startsAt: server.now() + 30 * DAY_MS,
    }),
  ];
}

/**
 * `rules` are merged into the default rules one by one, while `fields` come last of all: a `rules`
 * among the `fields` would replace the merged ones entirely.
 */
export function makeBanner(
  id: string,
  placements: string[],
  fields: object = {},
  rules: object = {},
): Published {
  // The platforms are derived from the placements: `["cards", "meditations"]` gives both of them
  // android and ios. They follow the argument, so `placements` given through `fields` would leave
  // them unchanged.
  return {
    id,
    imageUrl: "https://pictures.test/banner.jpg",
    accessibilityLabel: "إعلان",
    placements,
    startsAt: null,
    endsAt: null,
    priority: 50,
    sponsored: false,
    destination: { type: "screen", value: "achievements" },
    rules: {
      version: 2,
      placementPlatforms: Object.fromEntries(placements.map((placement) => [placement, ["android", "ios"]])),
      destinations: {},
      campaignId: null,
      dismissWithCampaign: false,
      audience: "all",
      minVersion: "0.0.0",
      recurrence: { mode: "never", hours: 0 },
      ...rules,
    },
    ...fields,
  };
}

export function makeBanners(server: StandIn): Published[] {
  // The part that differs from banner to banner; it replaces the default picture, label and
  // destination together.
  const look = (name: string, accessibilityLabel: string, type: string, value: string) => ({
    imageUrl: picture(server, name),
    accessibilityLabel,
    destination: { type, value },
  });
  // Between them the banners cover five kinds of destination and the recurrences `never`, `visit`
  // and `delay`. The last names campaign 11 twice, as its destination and in its rules, so both
  // must change together.
  return [
    makeBanner(BANNERS.url, ["planning"], {
      ...look("library", "مكتبة الحي", "url", `${server.origin}/campaign-page`),
      sponsored: true,
    }),
    makeBanner(BANNERS.screen, ["habits"], look("garden", "كم ركّزت هذا الشهر؟", "screen", "achievements"), {
      recurrence: { mode: "visit", hours: 0 },
    }),
    makeBanner(BANNERS.course, ["cards", "meditations"], look("course", "دورة ذاكر بذكاء", "course", "c-7"), {
      recurrence: { mode: "delay", hours: 24 },
    }),
    makeBanner(
      BANNERS.content,
      ["readiness", "breathing", "library"],
      look("rain", "تأمل تحت المطر", "content", "p-302"),
    ),
    makeBanner(BANNERS.campaign, ["home"], look("offer", "موسم الامتحانات", "campaign", CAMPAIGNS.exams), {
      campaignId: CAMPAIGNS.exams,
      dismissWithCampaign: true,
    }),
  ];
}
