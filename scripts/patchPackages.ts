// Runs after each install, and changes what a package gets wrong and can't be told to do otherwise.
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

interface Patch {
  /** Below `node_modules`. */
  file: string;
  /** Each replaces a part of one line, since packages differ in how their lines end. */
  edits: [before: string, after: string][];
}

/**
 * The home screen reads the pictures of Android's widgets from the app, and so can every other app that knows their
 * address. They get a folder with a secret name.
 */
const WIDGET_PICTURES: Patch = {
  file: 'react-native-android-widget/android/src/main/java/com/reactnativeandroidwidget/RNWidgetImageProvider.java',
  edits: [
    ['private static File getFolderWithImages(', 'private static synchronized File getFolderWithImages('],
    [
      'return new File(context.getFilesDir(), "widget_images");',
      `File parent = new File(context.getFilesDir(), "widget_images");
        File[] folders = parent.listFiles(File::isDirectory);
        if (folders != null && folders.length > 0) return folders[0];
        File folder = new File(parent, java.util.UUID.randomUUID().toString());
        folder.mkdirs();
        return folder;`,
    ],
    [
      '.authority(authority)',
      `.authority(authority)
            .appendPath(getFolderWithImages(context).getName())`,
    ],
    [
      'File folder = getFolderWithImages(getContext());',
      `File folder = getFolderWithImages(getContext());
        if (!folder.getName().equals(uri.getPathSegments().get(0))) {
            throw new FileNotFoundException("File not found: " + uri);
        }`,
    ],
  ],
};

/**
 * In a browser, each `onLayout` measured its view in a timer of its own, and by then the one before had changed the page,
 * which was laid out again each time. Where the browser tells of a new size, everything can be read as it stands. And each
 * view was placed by adding up, twice, all that it lies in, though next to always it is placed in its parent.
 */
const LAYOUT_READING: Patch = {
  file: 'react-native-web/dist/exports/UIManager/index.js',
  edits: [
    [
      'measure(node, callback) {',
      `measureNow(node, callback) {
    var parent = node.parentNode;
    if (!parent) return;
    var { offsetWidth: width, offsetHeight: height } = node;
    if (node.offsetParent === parent) {
      var x = node.offsetLeft + parent.clientLeft - parent.scrollLeft;
      var y = node.offsetTop + parent.clientTop - parent.scrollTop;
    } else {
      var [outer, inner] = [getRect(parent), getRect(node)];
      x = inner.left - outer.left;
      y = inner.top - outer.top;
    }
    setTimeout(() => {
      if (node.isConnected) callback(x, y, width, height);
    }, 0);
  },
  measure(node, callback) {`,
    ],
  ],
};
const LAYOUT_EVENTS: Patch = {
  file: 'react-native-web/dist/modules/useElementLayout/index.js',
  edits: [['UIManager.measure(', 'UIManager.measureNow(']],
};

for (const { file, edits } of [WIDGET_PICTURES, LAYOUT_READING, LAYOUT_EVENTS]) {
  const path = join(import.meta.dirname, '..', 'node_modules', file);
  let text = readFileSync(path, 'utf8');
  for (const [before, after] of edits) {
    if (text.includes(after)) continue;
    if (!text.includes(before))
      throw new Error(`${file} has changed, and its patch in scripts/patchPackages.ts must too.`);
    text = text.replace(before, () => after);
  }
  writeFileSync(path, text);
}
