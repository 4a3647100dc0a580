import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import { useUnsavedChanges } from '@/navigation/useUnsavedChanges';
import { FormFocus, type FormFocusProps } from '@/platform/FormFocus';

type Props = Omit<FormFocusProps, 'isInView'> & {
  hasChanges: boolean;
  /** Then there is nothing to lose, and a field is left as soon as it has been edited. */
  savesAtOnce: boolean;
};

/** What both forms do for a person with a keyboard and a mouse. */
export function FormArea({ hasChanges, savesAtOnce, ...props }: Props) {
  const isInView = useNavigationContextSafe()?.hasAppeared ?? false;
  useUnsavedChanges(hasChanges && !savesAtOnce);
  return savesAtOnce ? props.children : <FormFocus {...props} isInView={isInView} />;
}
