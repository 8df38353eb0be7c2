export { AchievementsScreen as default } from "@/statistics/entry";
