export { PackScreen as default } from "@/cards/screens";
