export { WylaUsageScreen as default } from "@/companion/entry";
