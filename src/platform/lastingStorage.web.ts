/** Without its promise a browser clears the data when space runs short; Safari does after a week without a visit. */
export async function isStorageLasting(): Promise<boolean> {
  return (await navigator.storage?.persisted?.()) ?? false;
}
