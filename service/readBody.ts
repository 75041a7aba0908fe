type Fields = Record<string, unknown>;

/**
 * Puts a value at the place that the name of a form's part describes, such as "settings[tutorials][w1]" or
 * "assigned_to[]".
 */
function place(fields: Fields, name: string, value: unknown): void {
  const [first = "", ...rest] = name.replaceAll("]", "").split("[");
  const path = [first, ...rest];
  const last = path.pop() ?? "";
  let target = fields;
  for (const [i, key] of path.entries()) {
    if (isUnsafe(key)) return;
    const next = path[i + 1] ?? last;
    target[key] ??= next === "" ? [] : {};
    target = target[key] as Fields;
  }
  if (isUnsafe(last)) return;
  if (Array.isArray(target)) target.push(value);
  else target[last] = value;
}

const isUnsafe = (key: string) => key === "__proto__" || key === "constructor" || key === "prototype";

/**
 * Reads a body by its content, as the real service does, because the client sends JSON without its content type. Files
 * stay `File`s; everything else of a form is text.
 */
export async function readBody(request: Request): Promise<Fields> {
  const fields: Fields = {};
  if (request.headers.get("content-type")?.startsWith("multipart/form-data")) {
    for (const [name, value] of await request.formData()) place(fields, name, value);
    return fields;
  }
  const text = await request.text();
  if (/^\s*[{[]/.test(text)) {
    const parsed: unknown = JSON.parse(text);
    return Array.isArray(parsed) ? { list: parsed } : (parsed as Fields);
  }
  for (const [name, value] of new URLSearchParams(text)) place(fields, name, value);
  return fields;
}
