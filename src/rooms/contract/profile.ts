/*
 * Reads the aura, name and privacy flags of a person, and the identity that carries them with a
 * token.
 */
import { flag, integer, maybe, record, rooted, text } from "./readers";

const auraNumber = integer(0, 999);

/** The generated look and name of a person. */
export type RoomAura = ReturnType<typeof parseAura>;
export const parseAura = rooted(
  "aura",
  record({ adjective: auraNumber, palette: auraNumber, rim: auraNumber, symbol: auraNumber }),
);

export const customName = maybe(text(80));

export type RoomProfile = ReturnType<typeof parseProfile>;
export const parseProfile = rooted(
  "profile",
  record({ aura: parseAura, customName, hideIntention: flag, hideName: flag }),
);

/**
 * The profile's wrapper passes no path on, so a bad flag is named `profile.hideName`, without
 * `identity` before it.
 */
export const parseIdentity = rooted(
  "identity",
  record({ token: text(120, /^fr_[0-9a-f-]{36}\.[\w-]{43}$/), profile: (value) => parseProfile(value) }),
);
