import { clamp } from 'es-toolkit';
import { PixelRatio } from 'react-native';
import { getCenterX, type SankeyNode, type ViewBox } from './graph';
import { getNodeBottom } from './nodeSpacing';

/** The strip at each side of a page in which its neighbour shows: room for a node, but not for the start of its text. */
export const PEEK_WIDTH = 16;
export const SHARE_COLUMN_WIDTH = 260;
export const SHARE_DIAGRAM_HEIGHT = 600;

const EDGE_TOLERANCE = 0.5;
const MAX_BITMAP_BYTES = 64 * 1024 * 1024;
const BYTES_PER_PIXEL = 4;

export type SankeyPage = { pageIndex: number; viewBox: ViewBox };

/**
 * How many steps wide a diagram of businesses is. The gap between its halves takes two, or three to keep the number even.
 * Elsewhere the income stands in the middle, which has no texts.
 */
export const countFacingSteps = (columnCount: number) => 2 * Math.ceil(columnCount / 2);

export function getSankeyColumnLayout(columnCount: number, screenWidth: number, columnsPerPage = 1) {
  const pageWidth = screenWidth - 2 * PEEK_WIDTH;
  const numPages = Math.ceil(Math.max(1, columnCount - 1) / columnsPerPage);
  return { numPages, pageWidth, totalWidth: numPages * pageWidth };
}

export const getSankeyPageOffset = (pageIndex: number, pageWidth: number, totalWidth: number) =>
  clamp(pageIndex * pageWidth, 0, totalWidth - pageWidth);

export function getSankeyPages(numPages: number, pageWidth: number, diagramHeight: number, totalWidth: number) {
  return Array.from({ length: numPages }, (_, pageIndex): SankeyPage => {
    const x = getSankeyPageOffset(pageIndex, pageWidth, totalWidth) - PEEK_WIDTH;
    return { pageIndex, viewBox: { x, y: 0, width: pageWidth + 2 * PEEK_WIDTH, height: diagramHeight } };
  });
}

/** The page whose offset is nearest to a scroll position; the earlier one on a tie. */
export function getNearestPage(offsets: readonly number[], x: number) {
  const distances = offsets.map((offset) => Math.abs(offset - x));
  return distances.indexOf(Math.min(...distances));
}

export const getSankeyDiagramHeight = (nodes: readonly SankeyNode[]) =>
  Math.ceil(Math.max(0, ...nodes.map(getNodeBottom)));

/** How far down a page has anything to show, its neighbours' edges included. */
export const getSankeyPageHeight = (nodes: readonly SankeyNode[], { x, width }: ViewBox) =>
  getSankeyDiagramHeight(nodes.filter(({ x0, x1 }) => x1 > x && x0 < x + width));

/** A page's window without the strips at its sides. */
export const getInnerWindow = ({ x, width }: ViewBox) => ({ left: x + PEEK_WIDTH, right: x + width - PEEK_WIDTH });

/** A node is drawn on the one page that holds its centre. A centre on an edge goes to the earlier page. */
export function isNodeVisibleOnPage(node: SankeyNode, viewBox: ViewBox) {
  const { left, right } = getInnerWindow(viewBox);
  const center = getCenterX(node) - EDGE_TOLERANCE;
  return center > left && center <= right;
}

/** The scale that keeps a bitmap of this many points within 64 MiB. */
export function getSankeyBitmapDownscale(width: number, height: number) {
  const bytes = width * height * PixelRatio.get() ** 2 * BYTES_PER_PIXEL;
  return Math.min(1, Math.sqrt(MAX_BITMAP_BYTES / bytes));
}
