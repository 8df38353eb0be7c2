/*
 * Answers which app update is on offer. The returned functions replace one shared value, and the
 * route reads it anew on each request, so a change shows in the next answer.
 */
import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";

export const UPDATES_ROUTE = `GET ${CONTENT_ROOT}/app-updates`;
export const STORE_URL = "https://play.google.com/store/apps/details?id=com.vardel.vererazu";
const description = "مراجعة أسرع لبطاقاتك، وأزهار جديدة في حديقتك، وإصلاحات صغيرة طلبتموها.";

/** No update at first. A failure or silence is the stand-in's own `failNext` or `stallNext` on the route. */
export default function appUpdates(server: StandIn) {
  let android: object | null = null;
  server.on(UPDATES_ROUTE, () => ({ schemaVersion: 1, platforms: { android, ios: null } }));
  return {
    recommend: (version = "9.1.0") =>
      void (android = { recommendedVersion: version, description, storeUrl: STORE_URL }),
    // Differs from `recommend` by the minimum version, set equal to the recommended one. Each call
    // replaces the whole offer, so a later `recommend` drops the minimum.
    require: (version = "9.0.0") =>
      void (android = {
        recommendedVersion: version,
        minimumVersion: version,
        description,
        storeUrl: STORE_URL,
      }),
    withdraw: () => void (android = null),
  };
}
