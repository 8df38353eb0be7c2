export { PlanningScreen as default } from "@/planning/entry";
