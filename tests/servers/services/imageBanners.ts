import { BANNERS, makeBanners, type Published } from "../campaigns/shelf";
import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";

export const BANNERS_ROUTE = `GET ${CONTENT_ROOT}/image-banners` as const;
export const BANNER_EVENT_ROUTE = `POST ${CONTENT_ROOT}/image-banners/:id/events` as const;

/** None is published by default. A banner is served as the same text each time: the app compares it at a tap. */
export default function imageBanners(server: StandIn) {
  const published = new Map<string, Published>();

  server.on(BANNERS_ROUTE, () => ({
    schemaVersion: 2,
    serverNow: server.now(),
    banners: [...published.values()],
  }));
  server.on(BANNER_EVENT_ROUTE, () => ({ ok: true }));

  /** One of the shelf with some fields changed, or, given all of them, one's own. Again, it replaces it. */
  function publish(id: string, fields: object = {}) {
    const before = published.get(id) ?? makeBanners(server).find((banner) => banner.id === id);
    published.set(id, { ...before, ...fields, id });
  }

  return {
    publish,
    publishAll: () => Object.values(BANNERS).forEach((id) => publish(id)),
    withdraw: (id: string) => void published.delete(id),
    /** As "21 view planning", in the order of their arrival. */
    events: () =>
      server
        .received(BANNER_EVENT_ROUTE)
        .map(({ path, json }) => `${path.split("/").at(-2)} ${json.kind} ${json.placement}`),
  };
}
