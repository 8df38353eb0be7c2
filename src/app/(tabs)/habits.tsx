import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/habits/entry"), "HabitsScreen", "scene");
