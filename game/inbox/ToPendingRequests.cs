/*
 * Describes the Requests page as a destination, through its attribute alone.
 */
namespace Vantrel.Game;

[Page("PendingRequestsPage", "Requests", Icon.AccountClock, Place = PagePlace.Above)]
public sealed record ToPendingRequests : Way;
