/** The wallet's id, a point, and its secret. */
export function isIdentityToken(value: unknown): value is string {
  return typeof value === "string" && /^wyla_[a-f0-9-]{36}\.[A-Za-z0-9_-]{43}$/.test(value);
}

/** Tells wallets apart without giving their key away. */
export const walletIdOf = (token: string): string => token.split(".")[0]!;
