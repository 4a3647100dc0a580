/*
 * Lets the user name a chart, hide its amounts and pick a background, then shares the resulting
 * card as a picture. The form holds these choices; the card in the preview reads them from it, so
 * what is seen is also what is captured. Neither the card nor the footer button is told to be
 * ready until the modal has appeared. On submit the card is captured through its ref, the event is
 * sent if there is one, and the picture is shared.
 */
import { useMemo, useRef, useState, type ComponentRef, type PropsWithChildren, type ReactElement } from 'react';
import { View } from 'react-native';
import { ChartContext } from '@/components/charts/ChartContext';
import { Form } from '@/components/forms/hook/Form';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { Close } from '@/components/kit/buttons/Close';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { useNavigationContext } from '@/navigation/NavigationContext';
import { useNavigation } from '@/navigation/useNavigation';
import { sharePicture, takePicture } from '@/platform/sharePicture';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import { ReportsEventNames } from '@common/constants/analytics';
import { toSafeFilename } from '@common/lib/files';
import { createValidationSchema } from '@common/lib/validation/createValidationSchema';
import { ChartShareBackgroundPicker } from './ChartShareBackgroundPicker';
import { ChartShareCard, type ChartShareCardProps } from './ChartShareCard';
import { ChartSharePreview } from './ChartSharePreview';
import { getChartShareBackgroundColors } from './shareBackgrounds';
import { ChartNameField, HideAmountsField, ShareFooterButton, type ChartShareValues } from './shareFields';

/**
 * An empty name fails validation, so submitting always has a title to build the file name from.
 */
const SCHEMA = createValidationSchema([{ name: 'title', required: true }]);
const TOAST_MS = 3000;

export type ChartShareModalProps = {
  /**
   * A finished element, which is drawn inside the preview under a chart context of its own.
   */
  chart: ReactElement;
  cardTitle?: string;
  cardSubtitle?: string;
  defaultTitle?: string;
  /** Properties of the event that a share sends. Without them there is none. */
  analytics?: Record<string, string>;
};

function Block({ className, children }: PropsWithChildren<{ className?: string }>) {
  return <View className={cn('rounded-md bg-background-primary p-default', className)}>{children}</View>;
}

/** The card as the form has it now. */
function SharedCard(props: Omit<ChartShareCardProps, 'title' | 'background'>) {
  // Must be rendered inside the form. Reading the values here means that typing a name redraws the
  // card without redrawing the whole modal.
  const { title, background, hideAmounts } = useFormContext<ChartShareValues>().values;
  // Kept until hideAmounts changes. A new object on each keystroke in the name would make every
  // chart part that reads the context draw again.
  const context = useMemo(() => ({ isPreview: true, hideAmounts }), [hideAmounts]);
  return (
    <ChartContext value={context}>
      <ChartShareCard {...props} title={title} background={background} />
    </ChartContext>
  );
}

export function ChartShareModal({
  chart,
  cardTitle,
  cardSubtitle,
  defaultTitle = '',
  analytics,
}: ChartShareModalProps) {
  const theme = useTheme();
  const { dismissModal } = useNavigation();
  // Counts as not appeared while the navigation context doesn't say so, which keeps the chart from
  // being mounted during the opening.
  const { hasAppeared: isReady = false } = useNavigationContext();
  const toast = useToast(QelToast, { timeout: TOAST_MS });
  // Passed as a prop through the wrapper to the card's outer view. It stays null until the preview
  // mounts the card.
  const card = useRef<ComponentRef<typeof View>>(null);
  const backgrounds = useMemo(() => getChartShareBackgroundColors(theme), [theme]);
  // Computed once, so the form gets the same object on each render. The first background of the
  // list is the one chosen at the start.
  const [initialValues] = useState<ChartShareValues>(() => ({
    title: defaultTitle,
    background: backgrounds[0]?.color ?? '',
    hideAmounts: false,
  }));

  async function share({ title }: ChartShareValues) {
    try {
      // The order of these steps matters: a capture that fails sends no event, while one that
      // succeeds is counted before the sharing begins, however that ends. A failure in any step
      // leads to the same toast.
      const picture = await takePicture(card.current, toSafeFilename(title));
      if (analytics) track(ReportsEventNames.ReportsChartShared, analytics);
      await sharePicture(picture);
    } catch {
      toast.open({ title: 'Could not share chart', variant: 'error' });
    }
  }

  return (
    <SlideOverModal
      title="Share chart"
      containerStyle={{ flex: 1 }}
      headerRight={<Close color="content.primary" onPress={() => void dismissModal()} />}
    >
      <Form className="flex-1" initialValues={initialValues} overrideValidationSchema={SCHEMA} onSubmit={share}>
        <ScrollView className="flex-1 bg-background-page" contentContainerClassName="grow gap-default p-default">
          <Block>
            <ChartNameField />
          </Block>
          <Block>
            <HideAmountsField />
          </Block>
          <Block className="min-h-80 grow gap-default">
            <ChartShareBackgroundPicker colors={backgrounds} />
            <ChartSharePreview isReady={isReady}>
              <SharedCard ref={card} chart={chart} cardTitle={cardTitle} cardSubtitle={cardSubtitle} />
            </ChartSharePreview>
          </Block>
        </ScrollView>
        <ShareFooterButton isReady={isReady} />
      </Form>
    </SlideOverModal>
  );
}
