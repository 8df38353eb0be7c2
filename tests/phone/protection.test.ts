import { createFakeProtection } from "../protection/fakeProtection";
import { openApp } from "./openApp";

afterEach(() => void Reflect.deleteProperty(globalThis.expo.modules, "FocusProtection"));

test("protection is set up from the dial, keeps its lists, and blocks during a round", async () => {
  const phone = createFakeProtection();
  Object.assign(globalThis.expo.modules, { FocusProtection: phone.module });
  const app = await openApp();
  await app.press("أقفل ما يشتتك");
  await app.press("إقفال Blip Box أثناء التركيز");
  await app.press("تم");
  await app.press("أوافق، افتح الإعدادات");
  await app.does(phone.grant);
  await app.press("تم");
  await app.see("صار تركيزك محميًا");

  await app.press("أضف قائمة");
  await app.type("اسم القائمة", "الامتحان");
  await app.press("أنشئ القائمة");
  await app.press("اختر التطبيقات");
  await app.press("إقفال Blip Club أثناء التركيز");
  await app.press("تم");
  await app.press("تغيير اسم «الامتحان»");
  await app.type("اسم القائمة", "المراجعة");
  await app.press("تم");
  await app.restart();
  await app.go("/focus-protection");
  await app.press("حذف قائمة «المراجعة»");
  await app.press("احذفها");

  await app.press("ابدأ التركيز الآن");
  await app.press("إشعار عادي");
  await app.see(/^تطبيقاتك مقفلة الآن/);
  expect(phone.blocked()).toEqual(["test.app150"]);
  await app.does(() => phone.allowFor(5));
  await app.press(/^سماح مؤقت\. /);
  await app.press("أقفلها الآن");
  await app.see("الحماية تعمل الآن");
});
