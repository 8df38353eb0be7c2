/** Without I, L, O, 0 and 1, which are mistaken for each other. */
export const ROOM_CODE = /^[A-HJKMNP-Z2-9]{6}$/;
/** Stored records and reminders may carry codes older than today's alphabet. */
export const STORED_ROOM_CODE = /^[A-Z2-9]{6}$/;
export const MEMBER_ID = /^p_[\w-]{22}$/;
export const SESSION_ID = /^[\w-]{8,80}$/;

export function normalizeRoomCode(typed: string): string | null {
  const code = typed.replace(/\s/g, "").toUpperCase();
  return ROOM_CODE.test(code) ? code : null;
}

export function normalizePreviewKey(typed: string): string | null {
  const key = typed.replace(/\s/g, "").toLowerCase();
  return /^nf-[a-z0-9]{12,40}$/.test(key) ? key : null;
}
