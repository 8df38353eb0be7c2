/*
 * Serves one catalogue of friends with links to their accounts on social platforms. It starts with
 * three entries. The route returns the living object, so what `add` and `setEnabled` change shows
 * in the next answer.
 */
import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";

export const FRIENDS_ROUTE = `GET ${CONTENT_ROOT}/friends`;

const accounts = {
  instagram: "https://www.instagram.com/",
  facebook: "https://www.facebook.com/",
  tiktok: "https://www.tiktok.com/@",
};

/** Made-up accounts. They have no pictures: the app takes those over https only. */
export default function friends(server: StandIn) {
  const catalog = { schemaVersion: 1, enabled: true, friends: [] as object[] };

  function add(name: string, ...platforms: (keyof typeof accounts)[]) {
    // Ids follow the order of adding, from 1, and end the links too: the first friend's end in
    // "stand.in.friend.1".
    const id = catalog.friends.length + 1;
    const links = platforms.map((platform) => ({
      platform,
      url: `${accounts[platform]}stand.in.friend.${id}`,
    }));
    catalog.friends.push({ id, name, imageUrl: null, links });
  }

  add("دفتر سلمى", "instagram", "tiktok");
  add("الرياضيات خطوة بخطوة مع الأستاذ كريم", "instagram", "facebook", "tiktok");
  add("نادي قرّاء الفجر", "facebook");
  server.on(FRIENDS_ROUTE, () => catalog);
  return { add, setEnabled: (enabled: boolean) => void (catalog.enabled = enabled) };
}
