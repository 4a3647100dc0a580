import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import { useUnsavedChanges } from '@/navigation/useUnsavedChanges';
import { FormFocus, type FormFocusProps } from '@/platform/FormFocus';
import { FormHold } from './FormHold';

type Props = Omit<FormFocusProps, 'isInView'> & {
  hasChanges: boolean;
  /** Then there is nothing to lose, and a field is left as soon as it has been edited. */
  savesAtOnce: boolean;
};

/** What both forms do for whoever fills them in. */
export function FormArea({ hasChanges, savesAtOnce, ...props }: Props) {
  const isInView = useNavigationContextSafe()?.hasAppeared ?? false;
  useUnsavedChanges(hasChanges && !savesAtOnce);
  return (
    <FormHold value={!savesAtOnce && props.isSubmitting}>
      {savesAtOnce ? props.children : <FormFocus {...props} isInView={isInView} />}
    </FormHold>
  );
}
