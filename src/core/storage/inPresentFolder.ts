import { files } from "@/platform/files";

/**
 * The address that a kept file of this folder has today. An update on iOS moves the app's documents,
 * and by the recorded address a cleanup would take each of them for a stray file.
 */
export function inPresentFolder(uri: string, folder: string): string {
  const [parent, name] = uri.split("/").slice(-2);
  return parent === folder && name && /^[\w-][\w.-]*$/.test(name)
    ? files.uri("documents", folder, name)
    : uri;
}
