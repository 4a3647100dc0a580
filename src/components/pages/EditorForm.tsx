import type { ReactNode } from 'react';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { Form, type FormProps } from '../forms/Form';
import type { FormValues } from '../forms/FormContext';
import { CloseBar } from './CloseBar';
import { PageBody, PageFooter } from './PageBody';

export type EditorFormProps<Values> = Omit<FormProps<Values>, 'className' | 'style' | 'enableViewWrapper'> & {
  /** For a title that depends on what is edited. Otherwise the route has it. */
  title?: string;
  submitTitle: string;
  /** Over the button. */
  footer?: ReactNode;
};

/** A form of cards with one button pinned under them. Fill it with `RowGroup`s of `Field`s. */
export function EditorForm<Values extends object = FormValues>({
  title,
  submitTitle,
  footer,
  children,
  ...form
}: EditorFormProps<Values>) {
  const { canCloseModal } = useNavigation();
  const Bar = canCloseModal() ? CloseBar : NavBar;
  return (
    <Form<Values> {...form} className="flex-1">
      {title !== undefined && <Bar title={title} />}
      <PageBody>{children}</PageBody>
      <PageFooter>
        {footer}
        {/* Never disabled: a press shows what is missing. */}
        <Form.Button title={submitTitle} disabled={false} />
      </PageFooter>
    </Form>
  );
}
