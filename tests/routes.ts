import { readdirSync } from "node:fs";

/** The address of every page, from the files of `src/app`, so that a new one joins the checks by itself. */
export function listRoutes(): string[] {
  const addresses = readdirSync("src/app", { recursive: true, encoding: "utf8" })
    .map((file) => `/${file.replaceAll("\\", "/")}`)
    .filter((file) => file.endsWith(".tsx") && !/\/[_+]/.test(file))
    .map((file) => file.replaceAll(/\/\(.*?\)/g, "").replace(/(\/index)?(\.\w+)?\.tsx$/, "") || "/");
  return [...new Set(addresses)].sort();
}
