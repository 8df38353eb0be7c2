export { MeditationsScreen as default } from "@/guided/entry";
