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

/** Only a camera's formats can do without transparency. */
const FROM_CAMERA = /jpe?g|hei[cf]/;

/** The name and the type of a smaller copy. */
export function nameSmallCopy({ fileName = 'picture', type = '' }: PickedFile) {
  const extension = FROM_CAMERA.test(type) ? 'jpeg' : 'png';
  return { fileName: `${fileName.replace(/\.\w+$/, '')}.${extension}`, type: `image/${extension}` };
}
