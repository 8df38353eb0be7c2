import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/planning/entry"), "PlanningScreen", "scene");
