import { trim } from 'es-toolkit';

// A dot at the very start marks a hidden file, not an extension.
const NAME_AND_EXTENSION = /^(.+)\.([^./]+)$/;

/** "scan.2024.pdf" gives "pdf"; a name without an extension gives "". */
export function getFileExtension(fileName: string): string {
  return NAME_AND_EXTENSION.exec(fileName)?.[2] ?? '';
}

/** "scan.2024.pdf" gives "scan.2024". */
export function getFileBaseName(fileName: string): string {
  return NAME_AND_EXTENSION.exec(fileName)?.[1] ?? fileName;
}

const DEFAULT_SAFE_FILENAME_FALLBACK = 'quorvan-chart';

/** "Q1/Q2 in Café" gives "Q1-Q2-in-Cafe". */
export function toSafeFilename(text: string, fallback = DEFAULT_SAFE_FILENAME_FALLBACK): string {
  return trim(text.normalize('NFKD').replace(/[^\w.-]+/g, '-'), '-') || fallback;
}
