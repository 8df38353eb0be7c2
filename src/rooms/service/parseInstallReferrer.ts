import { normalizeRoomCode } from "@/rooms/contract/identifiers";

function decode(text: string): string {
  try {
    return decodeURIComponent(text.replace(/\+/g, " "));
  } catch {
    return text;
  }
}

/** The code of the room that the link to the store named. Links arrive escaped up to twice, and nested. */
export function parseInstallReferrer(referrer: string): string | null {
  if (referrer.length > 1024) return null;
  let query = referrer.trim();
  for (let round = 0; round < 2 && /%[0-9a-f]{2}/i.test(query); round += 1) query = decode(query);

  for (const part of query.replace(/^\?/, "").split("&")) {
    const equals = part.indexOf("=");
    if (equals < 0) continue;
    const key = part.slice(0, equals).trim().toLowerCase();
    const value = part.slice(equals + 1);
    if (key === "room") return normalizeRoomCode(value);
    const nested = key === "referrer" ? parseInstallReferrer(decode(value)) : null;
    if (nested) return nested;
  }
  return null;
}
