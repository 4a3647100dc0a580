import { getColumns, isLeftSide, type SankeyNode, type ViewBox } from './graph';
import { isNodeVisibleOnPage } from './pages';

/** How far a target reaches on the side of a node that has no text. */
const BACK_REACH = 38;

function getBoundary(left: SankeyNode, right: SankeyNode, diagramWidth: number) {
  if (isLeftSide(right, diagramWidth)) return right.x0 - BACK_REACH;
  if (!isLeftSide(left, diagramWidth)) return left.x1 + BACK_REACH;
  return (left.x1 + right.x0) / 2;
}

/** Tiles the diagram with one rectangle for each node of a page, covering the node and its texts. */
export function getHitTargets(nodes: readonly SankeyNode[], viewBox: ViewBox, diagramWidth: number) {
  const columns = getColumns(nodes);

  return columns.flatMap((column, columnIndex) =>
    column.flatMap((node, index) => {
      const [before, after] = [columns[columnIndex - 1]?.[0], columns[columnIndex + 1]?.[0]];
      const [above, below] = [column[index - 1], column[index + 1]];
      const x = before ? getBoundary(before, node, diagramWidth) : Math.min(viewBox.x, node.x0);
      const right = after ? getBoundary(node, after, diagramWidth) : Math.max(viewBox.x + viewBox.width, node.x1);
      const y = above ? (above.y1 + node.y0) / 2 : viewBox.y;
      const bottom = below ? (node.y1 + below.y0) / 2 : viewBox.y + viewBox.height;

      const isDrawn = isNodeVisibleOnPage(node, viewBox) && right > x && bottom > y;
      return isDrawn ? [{ node, x, y, width: right - x, height: bottom - y }] : [];
    }),
  );
}
