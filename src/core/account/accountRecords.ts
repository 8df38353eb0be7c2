/*
 * Defines the records that the account service sends and parses them from unknown data. Each
 * parser returns null when a required part is wrong, so callers never hold a half-valid record.
 * They nest: a session holds a profile, and both a profile and a status hold backup metadata, read
 * by the same function.
 */
import { asArray, asFields, asInteger, asOneOf } from "@/core/parse";

export const ACCOUNT_PROVIDERS = ["apple", "google"] as const;
export type SignInProvider = (typeof ACCOUNT_PROVIDERS)[number];

export const MAX_RECOVERY_COPIES = 3;

export interface BackupMetadata {
  /** When the service stored it. It is also the backup's revision. */
  updatedAt: number;
  size: number;
  contractVersion: number;
  /** The card pictures that the backup names, and how many of them the service lacks. */
  images?: { total: number; missing: number };
}

export interface BackupStatus {
  version: 1;
  current: BackupMetadata | null;
  recovery: BackupMetadata[];
}

export interface AccountProfile {
  /** The provider, a colon and the provider's own id of the user. */
  id: string;
  provider: SignInProvider;
  name: string | null;
  email: string | null;
  backup: BackupMetadata | null;
  deletionPending: boolean;
}

export interface AccountSession {
  token: string;
  profile: AccountProfile;
}

/**
 * Exactly 43 characters, so a token cut short or padded is refused.
 */
export function isSessionToken(value: unknown): value is string {
  return typeof value === "string" && /^[A-Za-z0-9_-]{43}$/.test(value);
}

export function parseBackupMetadata(value: unknown): BackupMetadata | null {
  const fields = asFields(value);
  const updatedAt = asInteger(fields?.updatedAt, 0);
  const size = asInteger(fields?.size, 0);
  const contractVersion = asInteger(fields?.contractVersion, 0);
  // Compared with null, because zero is a valid value for each of them.
  if (!fields || updatedAt === null || size === null || contractVersion === null) return null;
  // Pictures may be left out, but if they are given and malformed, the whole backup is refused.
  if (fields.images === undefined) return { updatedAt, size, contractVersion };
  const images = asFields(fields.images);
  const total = asInteger(images?.total, 0);
  // At most the total. Where the total is unreadable the bound is 0, and the next line refuses the
  // record anyway.
  const missing = asInteger(images?.missing, 0, total ?? 0);
  if (total === null || missing === null) return null;
  return { updatedAt, size, contractVersion, images: { ...images, total, missing } };
}

/** One bad entry refuses the whole. */
export function parseBackupStatus(value: unknown): BackupStatus | null {
  const fields = asFields(value);
  const listed = asArray(fields?.recovery);
  if (fields?.version !== 1 || !listed || listed.length > MAX_RECOVERY_COPIES) return null;
  const current = parseBackupMetadata(fields.current);
  // Null means that there is no current backup. A missing or unreadable one also parses to null,
  // but is refused here.
  if (!current && fields.current !== null) return null;
  const recovery = listed.flatMap((copy) => parseBackupMetadata(copy) ?? []);
  // One comparison catches two faults: unreadable copies were dropped above, and equal times fall
  // together in the set. Times of 1 and 1 give a size of 1 against 2 listed.
  if (new Set(recovery.map((copy) => copy.updatedAt)).size !== listed.length) return null;
  return { version: 1, current, recovery };
}

export function parseProfile(value: unknown): AccountProfile | null {
  const fields = asFields(value);
  const provider = asOneOf(fields?.provider, ACCOUNT_PROVIDERS);
  if (!fields || !provider) return null;
  const { id, name, email } = fields;
  const backup = parseBackupMetadata(fields.backup);
  // The prefix ties the id to the provider, so an id that starts with "google:" fails for "apple".
  if (typeof id !== "string" || !id.startsWith(`${provider}:`) || id.length > 270) return null;
  if (!isTextOrNull(name) || !isTextOrNull(email) || (!backup && fields.backup !== null)) return null;
  // An overlong name or email is shortened, whereas an overlong id is refused, since a cut id
  // could name another user. Only a literal true marks a pending deletion.
  return {
    id,
    provider,
    name: name?.slice(0, 120) ?? null,
    email: email?.slice(0, 254) ?? null,
    backup,
    deletionPending: fields.deletionPending === true,
  };
}

export function parseAccountSession(value: unknown): AccountSession | null {
  const fields = asFields(value);
  const profile = parseProfile(fields?.profile);
  return profile && isSessionToken(fields?.token) ? { token: fields.token, profile } : null;
}

export function isTextOrNull(value: unknown): value is string | null {
  return value === null || typeof value === "string";
}
