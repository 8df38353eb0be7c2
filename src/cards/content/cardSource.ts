/*
 * Converts a card's source between its three stored columns and a typed value, and finds video ids
 * in what people paste. Parsing gives null for whatever doesn't fit. The same id pattern guards
 * both ways in, so a source of either origin holds an id of 11 characters.
 */
import { asInteger, asUrl } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import type { CardSource } from "./types";

export const MAX_SOURCE_LABEL = 80;
const VIDEO_ID = /^[A-Za-z0-9_-]{11}$/;
const SHORT_LINK_HOST = "youtu.be";
const VIDEO_HOSTS = ["youtube.com", "youtube-nocookie.com"];

/** A card's origin from its three columns. */
export function parseCardSource(kind: unknown, reference: unknown, position: unknown): CardSource | null {
  if (typeof reference !== "string") return null;
  if (kind === "pdf") {
    const page = asInteger(position, 1, 10_000);
    // A long label is cut, whereas a page out of range rejects the source.
    return page === null ? null : { kind, page, label: cutText(reference, MAX_SOURCE_LABEL) };
  }
  if (kind === "youtube" && VIDEO_ID.test(reference)) {
    const seconds = asInteger(position, 0, 86_400);
    return seconds === null ? null : { kind, videoId: reference, seconds };
  }
  return null;
}

/**
 * The order matches the parameters of parseCardSource, so the columns can be passed straight back.
 */
export function sourceColumns(
  source: CardSource | null | undefined,
): [kind: string | null, reference: string | null, position: number | null] {
  if (!source) return [null, null, null];
  return source.kind === "pdf"
    ? [source.kind, source.label, source.page]
    : [source.kind, source.videoId, source.seconds];
}

/** The video that a link or a bare id names. */
export function parseYouTubeId(text: string): string | null {
  const trimmed = text.trim();
  if (VIDEO_ID.test(trimmed)) return trimmed;
  const address = asUrl(/^https?:\/\//i.test(trimmed) ? trimmed : `https://${trimmed}`);
  if (!address) return null;
  const host = address.hostname.toLowerCase().replace(/^(www|m|music)\./, "");
  // The path starts with a slash, which is dropped first: /embed/ID/ gives embed and ID.
  const [first = "", second = ""] = address.pathname.slice(1).split("/");
  let id = "";
  if (host === SHORT_LINK_HOST) id = first;
  else if (VIDEO_HOSTS.includes(host)) {
    // An empty v counts as missing, and the path is tried instead.
    id = address.searchParams.get("v") || (["shorts", "live", "embed", "v"].includes(first) ? second : "");
  }
  return VIDEO_ID.test(id) ? id : null;
}

export function youTubeUrl(videoId: string, seconds: number): string {
  return `https://www.youtube.com/watch?v=${videoId}&t=${Math.max(0, Math.floor(seconds))}s`;
}
