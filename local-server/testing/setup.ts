import '@shared/testing/monday-morning';
import '@shared/testing/patient-waiting';
