export { ExercisesScreen as default } from "@/readiness/entry";
