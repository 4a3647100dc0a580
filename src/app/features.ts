// Each file registers a feature's routes, root duties, link handlers or store listeners as it loads.
import '@/screens/shell/routes';
import '@/screens/shell/rootDuties';
import '@/screens/debug/developmentMenu';
import '@/components/routes';
import '@/screens/accounts/routes';
import '@/components/forms/routes';
import '@/screens/auth/routes';
import '@/screens/auth/listeners';
import '@/screens/categories/routes';
import '@/screens/merchants/routes';
import '@/screens/tags/routes';
import '@/screens/transactions/review/routes';
import '@/screens/savingsGoals/rootDuties';
import '@/screens/transactions/routes';
import '@/screens/investments/routes';
import '@/screens/dashboard/routes';
