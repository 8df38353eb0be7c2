export { WylaWalletScreen as default } from "@/companion/entry";
