import '@shared/testing/monday-morning';
import '@shared/testing/patient-waiting';

// Tests load the configuration when they need it, not whenever some module imports it.
window.__skip_config_load__ = true;
