export { PolicyStandardsComponent } from './policies/policy-standards.component';
export { type PolicyStandards, TravelPoliciesService } from './policies/travel-policies.service';
