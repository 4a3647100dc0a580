import { useEffect } from 'react';
import { showAlert } from '@/platform/alert';
import { useFormContext } from './FormContext';

/** Alerts the server's message when it belongs to no field. */
export function FormGeneralErrorHandler() {
  const { generalApiErrors } = useFormContext();
  useEffect(() => {
    if (generalApiErrors[0]) showAlert(generalApiErrors[0]);
  }, [generalApiErrors]);
  return null;
}
