export { DraftsScreen as default } from "@/cards/screens";
