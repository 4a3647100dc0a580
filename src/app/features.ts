// Each file registers a feature's routes, root duties, link handlers or store listeners as it loads.
import '@/screens/shell/routes';
import '@/screens/shell/rootDuties';
import '@/screens/debug/developmentMenu';
import '@/components/routes';
