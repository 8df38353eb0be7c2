/**
 * Jest's runtime, made to remember. Jest finds, reads and compiles every module anew for each test file and after
 * each `jest.resetModules()`, and one start of the app needs three thousand of them. Here a worker does so once;
 * the module itself still runs anew each time. Nothing depends on this: without the line `runtime` in
 * `jest.config.js` the same tests pass, and take longer.
 */
const { readdirSync } = require("node:fs");
const { join } = require("node:path");
const { Script } = require("node:vm");
const { default: JestRuntime } = require("jest-runtime");
const onExit = require("signal-exit");

// Whoever writes into Jest's cache listens for the end of the process. Beside this listener that costs nothing;
// alone, each write would begin and end to listen to every signal.
onExit(() => undefined);

const ROUTES = join(__dirname, "../src/app");
/** What a module loads at once, each on a line of its own in the translation. */
const IMPORT = /^[^\s>][^>\n]*\brequire\("([^"]+)"\)/gm;

/** By project, whose translations differ. */
const memories = new Map();

class Runtime extends JestRuntime {
  constructor(config, environment, resolver, ...others) {
    super(config, environment, resolver, ...others);
    const { watch, watchAll } = this._globalConfig;
    if (watch || watchAll) memories.clear();
    if (!memories.has(config.id)) memories.set(config.id, { files: new Map(), scripts: new Map() });
    Object.assign(this, memories.get(config.id));
    rememberAnswers(resolver);
    // The phone's tests load the routes by their folder.
    const routes = config.displayName.name === "phone" ? readdirSync(ROUTES, { recursive: true }) : [];
    this.translateAhead([
      ...config.setupFiles,
      ...config.setupFilesAfterEnv,
      this._testPath,
      ...routes.map((name) => join(ROUTES, name)),
    ]);
  }

  /**
   * On a fresh clone the workers begin alike, and each would translate the same modules at the same moment as the
   * others. So each first goes through all that its test loads, in an order of its own, and what another has done
   * it finds in Jest's cache.
   */
  translateAhead(waiting) {
    while (waiting.length > 0) {
      const [path] = waiting.splice(Math.floor(Math.random() * waiting.length), 1);
      if (this.files.has(path) || !/\.[jt]sx?$/.test(path)) continue;
      for (const [, name] of this.transformFile(path).matchAll(IMPORT)) {
        if (this._resolver.isCoreModule(name)) continue;
        try {
          waiting.push(this._resolver.resolveModule(path, name, { conditions: this.cjsConditions }));
        } catch {
          // A package that may be missing. If it may not, the test says so.
        }
      }
    }
  }

  transformFile(path, options) {
    const key = options?.isInternalModule ? `Jest's own ${path}` : path;
    const known = this.files.get(key);
    if (known) {
      if (known.transform) this._fileTransforms.set(path, known.transform);
      if (known.sourceMap) this._sourceMapRegistry.set(path, known.sourceMap);
      return known.code;
    }
    const code = outOfSight(() => super.transformFile(path, options));
    const transform = this._fileTransforms.get(path);
    this.files.set(key, { code, transform, sourceMap: this._sourceMapRegistry.get(path) });
    return code;
  }

  createScriptFromCode(code, path) {
    const known = this.scripts.get(path);
    if (known?.code === code) return known.script;
    try {
      // Jest's own script would keep hold of the test file that first asked for it.
      const script = new Script(this.wrapCodeInModuleWrapper(code), {
        columnOffset: this._fileTransforms.get(path)?.wrapperLength,
        filename: path,
      });
      this.scripts.set(path, { code, script });
      return script;
    } catch {
      // It explains what is wrong with the code.
      return super.createScriptFromCode(code, path);
    }
  }

  _createJestObjectFor(path) {
    return this.jestObjectCaches.get(path) ?? super._createJestObjectFor(path);
  }
}

/** A resolver lives as long as its worker. */
function rememberAnswers(resolver) {
  if (Object.hasOwn(resolver, "resolveModule")) return;
  const { getMockModule, getModuleID, resolveModule } = resolver;
  resolver.getMockModule = perFile((from, name) => getMockModule.call(resolver, from, name));
  resolver.resolveModule = perFile((from, name, options) =>
    resolveModule.call(resolver, from, name, options),
  );
  const idOf = perFile((from, name, options, virtual) =>
    getModuleID.call(resolver, virtual, from, name, options),
  );
  resolver.getModuleID = (virtual, from, name, options) => idOf(from, name, options, virtual);
}

function perFile(ask) {
  const files = new Map();
  return (from, name, ...others) => {
    if (!files.has(from)) files.set(from, new Map());
    const answers = files.get(from);
    const find = () => ask(from, name, ...others);
    if (!answers.has(name)) answers.set(name, outOfSight(find));
    return answers.get(name);
  };
}

/** When a module is missing or broken, Jest shows the line that asked for it, and not this file. */
function outOfSight(work) {
  try {
    return work();
  } catch (error) {
    error.stack = error.stack?.replaceAll(/\n +at .*runtime\.js:.*/g, "");
    throw error;
  }
}

module.exports = { __esModule: true, default: Runtime };
