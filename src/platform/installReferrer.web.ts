/** No store stands between a link and the page. */
export async function getInstallReferrer(): Promise<string> {
  return "";
}
