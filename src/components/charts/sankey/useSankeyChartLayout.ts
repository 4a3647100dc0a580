import { useMemo } from 'react';
import { useSafeAreaDimensions } from '@/lib/hooks/useSafeAreaDimensions';
import { useTheme } from '@/theme/useTheme';
import { computeSankeyLayout, type SankeyInput } from './computeSankeyLayout';
import { countFacingSteps, getSankeyColumnLayout, getSankeyDiagramHeight, getSankeyPages } from './pages';

/** The share of the screen's height that a diagram starts with. Spacing its nodes makes it taller. */
const DIAGRAM_HEIGHT_RATIO = 0.6;
/** A wide page shows as much as several of a phone's. */
const PHONE_PAGE_WIDTH = 310;

export type SankeyChartInput = SankeyInput & { howManySankeyColumns: number; columnsPerPage?: number };

export type SankeyChartLayout = ReturnType<typeof useSankeyChartLayout>;

/** Lays a diagram out as pages of the screen's width, or of `width` where it has less room. */
export function useSankeyChartLayout({
  nodes,
  links,
  howManySankeyColumns,
  assignColorToCategories,
  businessEntityLayout,
  columnsPerPage = 1,
  enabled = true,
  width,
  heightRatio = DIAGRAM_HEIGHT_RATIO,
}: SankeyChartInput & { enabled?: boolean; width?: number; heightRatio?: number }) {
  const theme = useTheme();
  const safeArea = useSafeAreaDimensions();
  const screenWidth = width ?? safeArea.width;
  const initialDiagramHeight = Math.round(safeArea.height * heightRatio);
  const { numPages, pageWidth, totalWidth } = getSankeyColumnLayout(
    businessEntityLayout ? countFacingSteps(howManySankeyColumns) + 1 : howManySankeyColumns,
    screenWidth,
    columnsPerPage * Math.max(1, Math.floor(screenWidth / PHONE_PAGE_WIDTH)),
  );

  const graph = useMemo(() => {
    if (!enabled) return null;
    const size = { totalWidth, diagramHeight: initialDiagramHeight };
    return computeSankeyLayout({ nodes, links, assignColorToCategories, businessEntityLayout, theme, ...size });
  }, [enabled, nodes, links, assignColorToCategories, businessEntityLayout, theme, totalWidth, initialDiagramHeight]);

  return useMemo(() => {
    const diagramHeight = graph ? getSankeyDiagramHeight(graph.nodes) : initialDiagramHeight;
    const pages = getSankeyPages(numPages, pageWidth, diagramHeight, totalWidth);
    return { graph, pages, numPages, pageWidth, totalWidth, diagramHeight, initialDiagramHeight, screenWidth, theme };
  }, [graph, numPages, pageWidth, totalWidth, initialDiagramHeight, screenWidth, theme]);
}
