import { isMediaId, parseCardAudio } from "@/cards/content/cardMedia";
import { asUrl, isServerUrl } from "@/core/parse";
import { CONTENT_API_BASE } from "@/core/settings";

/** Null without a content server: an address without its origin would ask the app's own host. */
export function packServerRoot(): string | null {
  const root = CONTENT_API_BASE.trim().replace(/\/+$/, "");
  return isServerUrl(asUrl(root)) ? root : null;
}

export function hasPackServer(): boolean {
  return packServerRoot() !== null;
}

function webOrigin(): string | null {
  return asUrl(packServerRoot())?.origin ?? null;
}

function uploadUrl(name: string): string | null {
  const origin = webOrigin();
  return origin && `${origin}/wp-content/uploads/vardel-card-packs/${name}`;
}

/** Like the other addresses, null without a content server. */
export function packImageUrl(imageId: string): string | null {
  if (!isMediaId(imageId)) throw new Error("invalid_image_id");
  return uploadUrl(`${imageId}.jpg`);
}

export function packAudioUrl(id: string, format: string): string | null {
  if (!parseCardAudio({ id, format })) throw new Error("invalid_audio_id");
  return uploadUrl(`${id}.${format}`);
}

/** The pack's public page, whose link opens the app. */
export function packShareUrl(packId: string, chapterId?: string | null): string | null {
  const origin = webOrigin();
  const chapter = chapterId ? `?chapter=${encodeURIComponent(chapterId)}` : "";
  return origin && `${origin}/cards/${packId.slice(3)}/${chapter}`;
}
