/*
 * Lets the user change the one stored choice of a widget; the caller supplies the texts, the field
 * and, if needed, its options. Loading reads the stored value and the options side by side, and
 * the form is drawn when both are settled. Saving writes the choice first and then has the widget
 * redrawn, so that the new drawing can use it. A failed write keeps the form open, while a
 * finished one leaves the screen.
 */
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Form } from '@/components/forms/hook/Form';
import { FormSubmitButton } from '@/components/forms/hook/FormSubmitButton';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { QelView } from '@/components/qel/QelView';
import { useToast } from '@/components/qel/useToast';
import { useNavigation } from '@/navigation/useNavigation';
import { requestWidgetUpdateById } from '@/platform/homeScreenWidgets';
import type { DataWidget } from './dataWidget';
import {
  captureWidgetFailedToUpdateSettingsError,
  captureWidgetNotFoundError,
  captureWidgetSettingsNotFoundError,
} from './widgetErrors';
import type { WidgetName } from './widgetNames';
import { getWidgetSettings, isPreviewId, updateWidgetSettings } from './widgetSettings';

export type WidgetConfigurationProps = { widgetId: string; widgetName: WidgetName };

type Props<Options> = WidgetConfigurationProps & {
  widget: DataWidget;
  /** As error reports name the form. */
  context: string;
  title: string;
  description: string;
  defaultValue: string;
  /**
   * Without it the field gets undefined as its options, the same as after a failed load.
   */
  loadOptions?: () => Promise<Options>;
  /** The field, named after the widget's choice. It gets the options once they are there. */
  children: (options: Options | undefined) => ReactNode;
};

/** Redraws one widget, and tells whether it is on the home screen. A preview draws itself when its screen is back. */
async function redraw({ render }: DataWidget, { widgetId, widgetName }: WidgetConfigurationProps) {
  // Has to come before the request: a preview's id starts with "debug", and `Number` would make
  // NaN of it.
  if (isPreviewId(widgetId)) return true;
  // Taken as found until the callback says otherwise, so the value counts only after the request
  // has been awaited.
  let isFound = true;
  await requestWidgetUpdateById({
    widgetId: Number(widgetId),
    widgetName,
    renderWidget: render,
    widgetNotFound: () => (isFound = false),
  });
  return isFound;
}

/** The one choice that a widget offers. */
export function WidgetConfigurationForm<Options = undefined>({
  widgetId,
  widgetName,
  widget,
  context,
  title,
  description,
  defaultValue,
  loadOptions,
  children,
}: Props<Options>) {
  // The key of the choice within the settings. It also names the form value, so the field passed
  // as `children` has to use the same name, or `save` would not find what was entered.
  const { choice } = widget;
  const { goBack } = useNavigation();
  const toast = useToast(QelToast);
  const [loaded, setLoaded] = useState<{ value: string; options?: Options }>();

  const load = useEffectEvent(async () => {
    // Started before the settings are awaited, so the two loads overlap. The `catch` turns a
    // failure into undefined; otherwise `Promise.all` would reject and the form would never
    // appear.
    const optionsLoaded = loadOptions?.().catch((cause: unknown) => {
      captureWidgetSettingsNotFoundError({ widgetId, widgetName, context, options: { cause } });
      toast.open({ title: 'Error', description: 'Failed to load widget settings. Please try again.' });
      return undefined;
    });
    // `Promise.all` also takes a plain undefined, which is what `optionsLoaded` is when the widget
    // has no options to load.
    const [settings, options] = await Promise.all([getWidgetSettings(widgetId, widgetName), optionsLoaded]);
    // Also without options: saving then must not undo the choice.
    setLoaded({ value: settings?.[choice] ?? defaultValue, options });
  });
  useEffect(() => void load(), []);

  const tellFailure = () =>
    toast.open({ title: 'Error', description: 'Unable to update widget settings. Please try again.' });

  async function save(values: Record<string, string>) {
    try {
      // A falsy result means that nothing was written. Throwing sends it down the same path as a
      // rejected write, past the redraw and `goBack`.
      if (!(await updateWidgetSettings(widgetId, widgetName, { [choice]: values[choice] }))) {
        throw new Error('The widget settings were not written');
      }
      // By now the choice is stored. A widget that is not found is reported and shown as a
      // failure, yet the screen still closes, unlike after an error that is thrown.
      if (await redraw(widget, { widgetId, widgetName })) {
        toast.open({ title: 'Success!', description: 'The widget settings have been updated.' });
      } else {
        captureWidgetNotFoundError({ widgetId, widgetName, context });
        tellFailure();
      }
      goBack();
    } catch (cause) {
      // `goBack` has not run for a failed write or redraw, so the form stays and saving can be
      // tried again.
      captureWidgetFailedToUpdateSettingsError({ widgetId, widgetName, context, options: { cause } });
      tellFailure();
    }
  }

  // The form takes its initial values from `loaded`, so it must not be drawn before the stored
  // choice is known.
  if (!loaded) return <LoadingArea />;
  return (
    <PageBody>
      <QelView className="gap-2xs">
        <QelText weight="medium">{title}</QelText>
        <QelText size="sm" color="secondary">
          {description}
        </QelText>
      </QelView>
      <Form initialValues={{ [choice]: loaded.value }} onSubmit={save} className="gap-lg">
        {children(loaded.options)}
        <FormSubmitButton>Save</FormSubmitButton>
      </Form>
    </PageBody>
  );
}
