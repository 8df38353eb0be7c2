// Runs in the browser: draws a scene's layers with WebGL and sends the finished frame to the studio.
//
// A scene is a list of layers, each a fragment shader that sees the layers before it as textures of
// their names. Still layers are painted once, moving ones for every frame; the last layer is the picture.
// A layer with `draw` is drawn on a canvas instead: once, or for every frame if it `moves`. A scene of several
// takes has `cues`, whose numbers reach the shaders as uniforms and the moving drawings as they are.
import { common } from "./brushes.mjs";

const corner = `#version 300 es
void main() { gl_Position = vec4(vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0, 0.0, 1.0); }`;

const TILE = 256;

export function openStage(scene, zoom) {
  const canvas = new OffscreenCanvas(1, 1);
  const gl = canvas.getContext("webgl2", { antialias: false, preserveDrawingBuffer: true });
  gl.getExtension("EXT_color_buffer_float");
  gl.getExtension("OES_texture_float_linear");

  function compile(type, source) {
    const shader = gl.createShader(type);
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(shader));
    return shader;
  }

  function link({ name, shader }, earlier) {
    const program = gl.createProgram();
    const samplers = earlier.map((layer) => `uniform sampler2D ${layer.name};`).join("\n");
    gl.attachShader(program, compile(gl.VERTEX_SHADER, corner));
    gl.attachShader(program, compile(gl.FRAGMENT_SHADER, `${common}\n${samplers}\n#line 1\n${shader}`));
    gl.linkProgram(program);
    if (!gl.getProgramParameter(program, gl.LINK_STATUS))
      throw new Error(`${name}: ${gl.getProgramInfoLog(program)}`);
    return program;
  }

  function texture(width, height, pixels) {
    const made = gl.createTexture();
    gl.bindTexture(gl.TEXTURE_2D, made);
    if (pixels) {
      gl.pixelStorei(gl.UNPACK_FLIP_Y_WEBGL, true);
      gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA8, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
      gl.pixelStorei(gl.UNPACK_FLIP_Y_WEBGL, false);
    } else {
      gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA16F, width, height);
    }
    for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
      gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
    for (const size of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER])
      gl.texParameteri(gl.TEXTURE_2D, size, gl.LINEAR);
    return made;
  }

  function prepare(width, height) {
    const layers = [];
    for (const layer of scene.layers) {
      const isLast = layer === scene.layers.at(-1);
      const detail = layer.detail ?? 1;
      const [w, h] = [Math.round(width * detail), Math.round(height * detail)];
      if (layer.draw) {
        const paper = new OffscreenCanvas(w, h);
        const brush = paper.getContext("2d", { willReadFrequently: true });
        layers.push({ ...layer, paper, brush });
        if (!layer.moves) sketch(layers.at(-1));
        continue;
      }
      const target = isLast ? null : texture(w, h);
      const frame = isLast ? null : gl.createFramebuffer();
      if (frame) {
        gl.bindFramebuffer(gl.FRAMEBUFFER, frame);
        gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, target, 0);
      }
      layers.push({
        ...layer,
        w,
        h,
        frame,
        texture: target,
        program: link(layer, layers),
        earlier: [...layers],
      });
    }
    return { width, height, layers };
  }

  function sketch(layer, cues) {
    const { paper, brush } = layer;
    brush.reset();
    brush.scale(paper.width / scene.width, paper.height / scene.height);
    layer.draw(brush, cues);
    if (layer.texture) gl.deleteTexture(layer.texture);
    layer.texture = texture(paper.width, paper.height, paper);
  }

  function paint(layer, cues) {
    const { program, w, h } = layer;
    gl.useProgram(program);
    gl.bindFramebuffer(gl.FRAMEBUFFER, layer.frame);
    gl.viewport(0, 0, w, h);
    layer.earlier.forEach((other, unit) => {
      gl.activeTexture(gl.TEXTURE0 + unit);
      gl.bindTexture(gl.TEXTURE_2D, other.texture);
      gl.uniform1i(gl.getUniformLocation(program, other.name), unit);
    });
    gl.uniform2f(gl.getUniformLocation(program, "size"), scene.width, scene.height);
    gl.uniform1f(gl.getUniformLocation(program, "pixel"), scene.height / h);
    for (const [name, value] of Object.entries(cues))
      if (typeof value === "number") gl.uniform1f(gl.getUniformLocation(program, name), value);
    // Small tiles keep a slow shader from being taken for a hung one.
    gl.enable(gl.SCISSOR_TEST);
    for (let y = 0; y < h; y += TILE) {
      for (let x = 0; x < w; x += TILE) {
        gl.scissor(x, y, TILE, TILE);
        gl.drawArrays(gl.TRIANGLES, 0, 3);
        if (layer.still) gl.finish();
      }
    }
    gl.disable(gl.SCISSOR_TEST);
  }

  let ready = null;
  return {
    async send(moment, { enlarge = 1, take } = {}) {
      const width = Math.round((scene.width * zoom * enlarge) / 2) * 2;
      const height = Math.round((scene.height * zoom * enlarge) / 2) * 2;
      if (ready?.width !== width) {
        ready = prepare(width, height);
        [canvas.width, canvas.height] = [width, height];
        for (const layer of ready.layers) if (layer.still) paint(layer, {});
      }
      const cues = { moment, seconds: scene.seconds ?? 1, ...scene.cues?.(take, moment) };
      for (const layer of ready.layers) {
        if (layer.moves) sketch(layer, cues);
        else if (!layer.still && !layer.draw) paint(layer, cues);
      }
      const pixels = new Uint8Array(width * height * 4);
      gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
      await fetch("/", { method: "POST", body: pixels });
      return [width, height];
    },
  };
}
