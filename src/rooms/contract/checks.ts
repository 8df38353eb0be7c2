/*
 * Defines field checks that the contract's parsers share, so that a code or an id has one rule.
 */
import { asUrl, isServerUrl } from "@/core/parse";
import { MEMBER_ID, ROOM_CODE, SESSION_ID } from "./identifiers";
import { integer, text } from "./readers";
import { LAKE_LIGHT_COUNT } from "./vocabulary";

export const code = text(6, ROOM_CODE);
export const pid = text(30, MEMBER_ID);
export const lakePid = text(44, /^(?:p|ls)_[\w-]{8,40}$/);
export const sessionId = text(80, SESSION_ID);
export const sceneId = text(40, /^[a-z0-9-]{2,40}$/);
export const sceneColor = text(7, /^#[0-9A-F]{6}$/);
export const lightIndex = integer(0, LAKE_LIGHT_COUNT - 1);

/**
 * An object with `test` takes the place of a pattern: https passes by its form, plain http only if
 * `isServerUrl` accepts it.
 */
export const imageUrl = text(500, {
  test: (address) =>
    /^https?:\/\/[^\s"'<>]+$/.test(address) && (address.startsWith("https") || isServerUrl(asUrl(address))),
});
