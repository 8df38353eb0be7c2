export { GuidedContentPlayerScreen as default } from "@/guided/entry";
