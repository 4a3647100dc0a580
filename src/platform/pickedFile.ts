/** A file that the person chose. In a browser `uri` is an object URL, good until the page closes. */
export type PickedFile = {
  uri: string;
  fileName?: string;
  /** In bytes. */
  fileSize?: number;
  /** The media type, such as "image/jpeg". */
  type?: string;
};

export type PickerResponse = {
  didCancel?: boolean;
  /** Only browsers let a picture be chosen that they can't read. */
  errorCode?: 'permission' | 'unreadable' | 'failed';
  assets?: PickedFile[];
};
