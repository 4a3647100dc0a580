/*
 * Tests sharing from the modal down to its helpers. The first tests render the whole modal with
 * picture taking and sharing mocked, and follow a press on Share to the picture, the analytics
 * event or the error message. The tables after them check the pure functions for file names, logo
 * colours, fit scale and pan limits.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { useChartContext } from '@/components/charts/ChartContext';
import * as analytics from '@/lib/analytics/analytics';
import { layer } from '@/navigation/layer/commands';
import { sharePicture, takePicture } from '@/platform/sharePicture';
import { resolveColor } from '@/theme/colors';
import { darkTheme, lightTheme } from '@/theme/Theme';
import { toSafeFilename } from '@common/lib/files';
import { renderWithApp } from '@test/renderWithApp';
import { ChartShareModal } from './ChartShareModal';
import { getFitScale } from './ChartSharePreview';
import { CHART_SHARE_BACKGROUNDS, getChartShareLogoAppearance } from './shareBackgrounds';
import { clampOffset } from './zoomPan';

jest.mock('@/platform/sharePicture');

/**
 * Stands in for a real chart and turns the context into text, so a test can read whether the
 * preview has passed `hideAmounts` down.
 */
function Chart() {
  const { isPreview, hideAmounts } = useChartContext();
  return <Text>{isPreview && hideAmounts ? 'Without amounts' : 'With amounts'}</Text>;
}

const renderModal = (analyticsProperties?: Record<string, string>) =>
  renderWithApp(<ChartShareModal chart={<Chart />} defaultTitle="Café Q1/Q2" analytics={analyticsProperties} />);

const shareButton = () => screen.getByRole('button', { name: 'Share' });

test('shares what the preview shows, under the name in the form', async () => {
  const track = jest.spyOn(analytics, 'track');
  const picture = { fileName: 'a.png', uri: 'file://a.png' };
  jest.mocked(takePicture).mockResolvedValue(picture);
  await renderModal({ tab: 'cashFlow' });

  expect(screen.getByText('With amounts')).toBeOnTheScreen();
  // The switch must reach the chart before Share is pressed, since the picture is taken of what
  // the preview shows.
  await fireEvent.press(screen.getByRole('switch', { name: 'Hide dollar amounts' }));
  expect(screen.getByText('Without amounts')).toBeOnTheScreen();

  await fireEvent.press(shareButton());
  await waitFor(() => expect(sharePicture).toHaveBeenCalledWith(picture));
  // The default title "Café Q1/Q2" loses its accent, and its space and slash become dashes.
  expect(takePicture).toHaveBeenCalledWith(expect.anything(), 'Cafe-Q1-Q2');
  expect(track).toHaveBeenCalledWith('Reports Chart Shared', { tab: 'cashFlow' });
});

test('a chart without a name is not shared', async () => {
  await renderModal();
  // A single space is not empty, so this also proves that blank names count as missing.
  await fireEvent.changeText(screen.getByLabelText('Chart name'), ' ');
  await waitFor(() => expect(shareButton()).toBeDisabled());
});

test('a failure is told, and the chart can be shared again', async () => {
  jest.mocked(takePicture).mockRejectedValue(new Error('No memory'));
  const showOverlay = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  await renderModal();
  await fireEvent.press(shareButton());
  // The message lies somewhere inside the overlay's arguments, so all the calls are searched as
  // one string.
  await waitFor(() => expect(JSON.stringify(showOverlay.mock.calls)).toContain('Could not share chart'));
  await waitFor(() => expect(shareButton()).toBeEnabled());
});

test.each([
  ['Q1/Q2 report', 'Q1-Q2-report'],
  ['report.v2_final', 'report.v2_final'],
  [' - ', 'quorvan-chart'],
  ['🎉', 'quorvan-chart'],
])('the file of "%s" is called %s', (title, name) => expect(toSafeFilename(title)).toBe(name));

// Yellow and lime are pale in both themes. Gray is the page background, which counts as pale only
// in the light theme.
test.each([
  ['yellow', 'dark', 'dark'],
  ['lime', 'dark', 'dark'],
  ['gray', 'dark', 'allWhite'],
  ['orange', 'allWhite', 'allWhite'],
] as const)('the logo on %s', (name, inLight, inDark) => {
  const getLogo = (theme: typeof lightTheme) =>
    getChartShareLogoAppearance({ background: resolveColor(CHART_SHARE_BACKGROUNDS[name], theme), theme });
  expect([getLogo(lightTheme), getLogo(darkTheme)]).toEqual([inLight, inDark]);
});

// The width decides in both measured cases: 800 × 0.4 and 80 × 4 are both 320, which leaves 32 of
// the 352 for margins. A card without a size gives 0, not a division by zero.
test.each([
  ['large', 800, 400, 0.4],
  ['small', 80, 40, 4],
  ['not yet measured', 0, 0, 0],
])('a %s card fits the preview up to its margins', (_size, width, height, scale) => {
  expect(getFitScale({ width: 352, height: 300 }, { width, height })).toBeCloseTo(scale);
});

// Both cases have a reach of 100, as |100 − 300| / 2 and |500 − 300| / 2 are equal. An offset of
// 30 lies within it and is kept.
test.each([
  ['small content stays whole', 100, 300, 100],
  ['large content keeps the container filled', 500, 300, 100],
])('%s', (_rule, content, container, reach) => {
  expect([-999, 30, 999].map((offset) => clampOffset(offset, content, container))).toEqual([-reach, 30, reach]);
});
