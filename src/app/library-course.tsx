export { CourseScreen as default } from "@/guided/entry";
