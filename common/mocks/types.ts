type FieldOutline = { type: string; listDepth: number };

export type RecordOutline = {
  /** The factory's name without "mock". */
  key: string;
  isInput: boolean;
  /** In code-point order. */
  fields: Record<string, FieldOutline>;
};

/** As much of the schema as samples need, by type name. */
export type SchemaOutline = {
  records: Record<string, RecordOutline>;
  enums: Record<string, string[]>;
  /** The members of each union and interface, in code-point order. */
  members: Record<string, string[]>;
};

/** A sample has every field, also those that the schema's types mark as optional. */
export type Sample<T> = unknown extends T ? T : T extends object ? { [Key in keyof T]-?: Sample<T[Key]> } : T;

export type DeepPartial<T> = unknown extends T
  ? T
  : T extends readonly (infer Item)[]
    ? readonly DeepPartial<Item>[]
    : T extends object
      ? { [Key in keyof T]?: DeepPartial<T[Key]> }
      : T;
