import '@shared/testing/monday-morning';
import '@shared/testing/patient-waiting';

// Without this flag, the configuration would load as soon as a test imports certain modules.
window.__skip_config_load__ = true;
