/*
 * Shows a single page of the Sankey diagram outside its pager. The render function lays out the
 * input, picks one page by its index and passes that page's view box to the diagram. The chart
 * context around it carries the switch that hides amounts.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { clamp } from 'es-toolkit';
import { ScrollView } from 'react-native';
import { fn } from 'storybook/test';
import { ChartContext } from '../ChartContext';
import { cashFlowSankey } from './sankey.fixtures';
import { SankeyDiagramMobile, type SankeyDiagramMobileProps } from './SankeyDiagramMobile';
import { useSankeyChartLayout, type SankeyChartInput } from './useSankeyChartLayout';

type Props = SankeyChartInput &
  Pick<SankeyDiagramMobileProps, 'onPressNode' | 'selectedNodeId'> & { pageIndex: number; hideAmounts: boolean };

/**
 * The index is held within the pages there are: with 4 pages, an index of 9 shows the one at index
 * 3. With no pages the upper bound is -1, the lookup finds nothing and the story stays blank.
 */
function SankeyDiagramMobileRender({ pageIndex, hideAmounts, onPressNode, selectedNodeId, ...input }: Props) {
  const { graph, pages, totalWidth, diagramHeight, screenWidth } = useSankeyChartLayout(input);
  const page = pages[clamp(pageIndex, 0, pages.length - 1)];
  if (!graph || !page) return null;

  return (
    <ChartContext value={{ isPreview: false, hideAmounts }}>
      <ScrollView contentContainerClassName="py-default">
        <SankeyDiagramMobile
          graph={graph}
          totalWidth={totalWidth}
          diagramHeight={diagramHeight}
          svgWidth={screenWidth}
          viewBox={page.viewBox}
          onPressNode={onPressNode}
          selectedNodeId={selectedNodeId}
        />
      </ScrollView>
    </ChartContext>
  );
}

const meta = {
  component: SankeyDiagramMobileRender,
  args: { ...cashFlowSankey, pageIndex: 0, hideAmounts: false, onPressNode: fn() },
  argTypes: { pageIndex: { control: { type: 'number', min: 0, step: 1 } } },
} satisfies Meta<typeof SankeyDiagramMobileRender>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const LaterPage: Story = { args: { pageIndex: 2 } };

export const HideAmounts: Story = { args: { hideAmounts: true } };

/**
 * The id has to belong to a node of the sample, as an unknown one would dim every node and link.
 */
export const Highlighted: Story = { args: { pageIndex: 3, selectedNodeId: 'food_OUTFLOW' } };
