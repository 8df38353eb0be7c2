/**
 * Resolves with a constant, whatever the platform, and asks no store.
 */
export async function getInstallReferrer(): Promise<string> {
  return "";
}
