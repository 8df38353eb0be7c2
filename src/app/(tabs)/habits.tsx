export { HabitsScreen as default } from "@/habits/entry";
