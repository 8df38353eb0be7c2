import { readdirSync } from "node:fs";
import { errorReportingScreen } from "@/core/errors/errorReportingTags";
import { TAB_ROUTES } from "@/core/kit/tabs";
import { listRoutes } from "./routes";

// A tab that is missing in the list would be opened above the others, with a home and a timer of its own.
test("the list of tabs names every route in their group", () => {
  const routes = readdirSync("src/app/(tabs)").map((file) => file.replace(".tsx", ""));
  expect(new Set<string>([...TAB_ROUTES, "_layout"])).toEqual(new Set(routes));
});

test("an error report names every page but these", () => {
  const unnamed = listRoutes().filter((address) => errorReportingScreen(address) === "other");
  expect(unnamed).toEqual(["/cards-test", "/cards-test-run", "/dev-lake-presence"]);
});
