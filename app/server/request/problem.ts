// Thrown when a rule refuses a request. The message is shown to the player.
interface Problem {
  status: number;
  message: string;
}

export const problem = (status: number, message: string): Problem => ({ status, message });

export const isProblem = (error: unknown): error is Problem =>
  typeof error === "object" && error !== null && !(error instanceof Error) && "status" in error;
