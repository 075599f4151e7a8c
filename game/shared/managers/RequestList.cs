namespace Vantrel.Game;

/// <summary>
/// Lists the requests that the manager has received, with buttons to answer them, followed by those that the manager
/// has sent.
/// </summary>
public sealed class RequestList : Column
{
    public RequestList()
    {
        Gap = Space.Medium;
        Padding = new Inset(0, 2, 0, Space.Medium);
    }

    public IEnumerable<RequestCard> Cards => Children.OfType<RequestCard>();

    public void Show(PendingRequestsData data, CurrentUserData manager)
    {
        DestroyChildren();
        RequestCard[] received =
        [
            // requests for a series come first, because only people send them, never computer managers
            .. data.SeriesRequests.Select(series => new SeriesCard(series)),
            .. data.Challenges.Select(request => new ChallengeCard(request, manager)),
            .. data.LeagueSwitchRequests.Select(request => new SwapCard(request)),
            .. data.DonationRequests.Select(request => new PointsCard(request)),
        ];
        RequestCard[] sent =
        [
            .. data.SentChallenges.Select(request => new ChallengeCard(request, manager, isSent: true)),
            .. data.SentLeagueSwitchRequests.Select(request => new SentSwapCard(request)),
        ];

        foreach (var card in received)
            Add(card);
        received.FirstOrDefault(card => card.Accept.Enabled)?.Highlight();
        if (sent.Length > 0)
            Add(new Heading("Your requests", $"{sent.Length} unanswered"));
        foreach (var card in sent)
            Add(card);
        if (Children.Count == 0)
            Add(CreateEmptyList());
    }

    static EmptyList CreateEmptyList() =>
        new("No requests. Challenge a manager on their club's page!", sign: Icon.HandWave, large: true)
        {
            Padding = new Inset(Space.Large, 170, Space.Large, 0),
        };
}
