import { askFirst } from '@/screens/dashboard/firstAnswers';
import { whenRestored } from '@/state/persistence/persistRoot';
import { persistor } from './store';

// Long before the dashboard can be drawn, so that its figures are there when it is.
void whenRestored(persistor).then(askFirst);
