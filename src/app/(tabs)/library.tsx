export { LibraryScreen as default } from "@/guided/entry";
