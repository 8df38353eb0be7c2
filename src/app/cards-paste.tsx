export { PasteListScreen as default } from "@/cards/screens";
