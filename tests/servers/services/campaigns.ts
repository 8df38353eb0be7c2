import { CAMPAIGNS, makeCampaigns, type Published } from "../campaigns/shelf";
import { file, refuse } from "../reply";
import { CONTENT_ROOT, type Received } from "../route";
import type { StandIn } from "../standIn";
import guidedContent from "./guidedContent";

export const LIST_ROUTE = `GET ${CONTENT_ROOT}/campaigns` as const;
export const CAMPAIGN_ROUTE = `GET ${CONTENT_ROOT}/campaigns/:id` as const;
export const EVENT_ROUTE = `POST ${CONTENT_ROOT}/campaigns/:id/events` as const;
export const REGISTRATION_ROUTE = `POST ${CONTENT_ROOT}/campaign-installations` as const;
export const RECOVERY_CODE = "482913";

/**
 * Campaigns and the installations that get them. Nothing is published by default, so that nothing
 * comes up in other journeys. `serverNow` is the stand-in's clock: see `moveClock`.
 */
export default function campaigns(server: StandIn) {
  const published = new Map<string, Published>();
  const installations = new Map<
    string,
    { secret: string; consent: boolean; consentRevision: number; token: string | null }
  >();
  const takenTokens = new Set<string>();

  const idOf = ({ headers }: Received) => String(headers["x-vardel-installation"]);
  function isKnown(request: Received) {
    return (
      installations.get(idOf(request))?.secret === request.headers["x-vardel-secret"] &&
      installations.has(idOf(request))
    );
  }
  const fromShelf = (id: string) => makeCampaigns(server).find((campaign) => campaign.id === id);

  server.on(LIST_ROUTE, () => ({
    schemaVersion: 3,
    serverNow: server.now(),
    campaigns: [...published.values()],
  }));

  server.on(CAMPAIGN_ROUTE, ({ params, query }) => {
    const campaign = published.get(params.id!) ?? (query.get("preview") === "1" && fromShelf(params.id!));
    return campaign ? { ...campaign, serverNow: server.now() } : refuse(404, "not_found");
  });

  server.on(EVENT_ROUTE, (request) =>
    isKnown(request) ? { ok: true } : refuse(401, "unknown_installation"),
  );

  server.on(REGISTRATION_ROUTE, (request) => {
    const secret = request.headers["x-vardel-secret"];
    const before = installations.get(idOf(request));
    if (typeof secret !== "string" || (before && !isKnown(request))) return refuse(401, "wrong_secret");
    if (takenTokens.has(request.json.token)) return refuse(409, "token_taken");
    const { consent, consentRevision } =
      before && before.consentRevision > request.json.consentRevision ? before : request.json;
    installations.set(idOf(request), { secret, consent, consentRevision, token: request.json.token });
    return { consent, consentRevision };
  });

  server.on(`${REGISTRATION_ROUTE}/recovery`, ({ json }) => {
    if (json.code === "") return { sent: true };
    if (json.code !== RECOVERY_CODE) return refuse(403, "wrong_code");
    takenTokens.delete(json.token);
    return { recovered: true };
  });

  server.on("GET /campaign-page", () =>
    file(
      Buffer.from('<link rel="icon" href="data:,"><h1 dir="rtl">صفحة خارج التطبيق</h1>'),
      "text/html; charset=utf-8",
    ),
  );

  /** One of the shelf with some fields changed, or, given all of them, one's own. Again, it replaces it. */
  function publish(id: string, fields: object = {}) {
    published.set(id, { ...(published.get(id) ?? fromShelf(id)), ...fields, id });
  }

  /** The course that a campaign and a banner lead to: theirs must have an id of the server's own form. */
  function publishCourse() {
    const guided = server.service(guidedContent);
    const { courses, items } = guided.shelf;
    if (courses.some(({ id }) => id === "c-7")) return;
    courses.push({
      id: "c-7",
      title: "ذاكر بذكاء",
      description: "دروس قصيرة في طرق المذاكرة.",
      cover: "lake.jpg",
      topic: "المذاكرة",
    });
    items.push({
      id: "p-701",
      title: "اختبر نفسك",
      description: "",
      courseId: "c-7",
      text: ["أغلق الكتاب، وقل ما فهمته."],
    });
    guided.publish();
  }

  return {
    installations,
    publish,
    publishCourse,
    publishAll() {
      publishCourse();
      for (const id of Object.values(CAMPAIGNS)) if (id !== CAMPAIGNS.preview) publish(id);
    },
    withdraw: (id: string) => void published.delete(id),
    /** A registration with this token is answered with 409 until it is recovered. */
    takeToken: (token: string) => void takenTokens.add(token),
    /** As "11 view", in the order of their arrival. */
    events: () =>
      server.received(EVENT_ROUTE).map(({ path, json }) => `${path.split("/").at(-2)} ${json.kind}`),
  };
}
