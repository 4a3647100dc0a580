/*
 * Frames a bulk edit with a close bar, a description, the caller's fields and a Save button in the
 * footer. The caller owns the edited values and the write, while the page owns the saving state,
 * which disables the button and is passed to the form area. A successful save closes the page; a
 * failed one leaves it open, so the same choices can be saved again.
 */
import type { ReactNode } from 'react';
import { FormArea } from '@/components/forms/FormArea';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';

interface Props {
  title: string;
  description: string;
  /**
   * While true, a loading area replaces the children and Save is disabled.
   */
  isLoading: boolean;
  /** Why there is nothing to edit. */
  error?: unknown;
  onRetry: () => unknown;
  /**
   * Goes to the form area alone; the Save button doesn't depend on it.
   */
  hasChanges: boolean;
  /**
   * Must reject when the write fails, since a promise that resolves closes the page and a
   * rejection is what leads to the alert.
   */
  onSave: () => Promise<unknown>;
  failureTitle: string;
  children: ReactNode;
}

/** A modal in which a value is chosen for many accounts, and saved for all of them at once. */
export function BulkEditPage(props: Props) {
  const { goBack } = useNavigation();
  const { screenError } = useScreenRetry({ error: props.error, retryFn: props.onRetry });
  const toast = useToast(QelToast);

  const [isSaving, save] = useLoading(async () => {
    try {
      await props.onSave();
      goBack();
    } catch (error) {
      alertFailedWrite(error, { toast, title: props.failureTitle, text: 'Please try again' });
    }
  });

  return (
    <Screen screenError={screenError}>
      <CloseBar title={props.title} />
      <FormArea hasChanges={props.hasChanges} savesAtOnce={false} isSubmitting={isSaving}>
        <PageBody>
          <QelText size="sm" color="secondary">
            {props.description}
          </QelText>
          {props.isLoading ? <LoadingArea /> : props.children}
        </PageBody>
        <PageFooter>
          <QelButton
            variant="primary"
            size="lg"
            isLoading={isSaving}
            disabled={isSaving || props.isLoading}
            onPress={() => void save()}
          >
            Save
          </QelButton>
        </PageFooter>
      </FormArea>
    </Screen>
  );
}
