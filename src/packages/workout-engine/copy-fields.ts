/** Copies the fields of a content record that the object has no rule of its own for. */
export function copyFields(target: object, record: object) {
  Object.assign(target, Object.fromEntries(Object.entries(record).filter(([field]) => !(field in target))));
}
