namespace Vantrel.Game;

/// <param name="Id">The ticket to show first, or -1 if the server is to choose one.</param>
[Page(PageNames.IndependenceCup, "Independence Cup", Icon.ShieldStar, Tab = Tab.Tournament)]
public sealed record ToIndependenceCup(int Id = -1) : Route;

/// <summary>Shows the cup for one of the manager's tickets. Each ticket is a separate team with its own matches and its own boost.</summary>
public sealed class IndependenceCupController : CupController<IndependenceCupView, ToIndependenceCup>
{
    /// <summary>The event to log when the manager can't get a ticket, and the referral if they go to the shop for Glintcoins then.</summary>
    const string Failed = "INDEPENDENCE_CUP_REGISTRATION_FAILED", Referral = "independence_cup";

    int ticket;

    protected override void Start()
    {
        ticket = Args.Id;
        Wire(View.JoinButton, () => Run(BuyTicket), "INDEPENDENCE_JOIN_BUTTON_CLICKED");
        Wire(View.RulesButton, new ToGameManualCategory(ManualPart.IndependenceCup), "INDEPENDENCE_RULES_CLICKED");
        Wire(View.Poster.InfoButton, new ToGameManualCategory(ManualPart.IndependenceCup), "INDEPENDENCE_RULES_CLICKED");
        base.Start();
    }

    Address<IndependenceCupData> Source => ApiHelper.GetIndependenceCupData(ticket);

    protected override void Look() => Load(View, Source, page => Show(page.IndependenceDayCupDetails));

    void Show(IndependenceCupDetailsData cup)
    {
        ticket = cup.CurrentTicket;
        // the contents belong to this ticket, so that refreshing them shows no loading mark
        View.Part.Source = Source;
        View.Show(cup, OwnTeam, View.OwnShirt());
        View.Match.TimeHasCome = View.Poster.TimeHasCome = cup.TimeLeft > 0 ? Look : null;
        if (cup.CurrentlyPlayingMatch.Id > 0)
            Lead(View.Match, cup.CurrentlyPlayingMatch, "INDEPENDENCE_CUP_SETLINUP_CLICKED", "INDEPENDENCE_CUP_SETLINUP_CLICK_SUCCESS");
        foreach (var (shown, tab) in cup.RegisteredTickets.Zip(View.Tickets.Tickets)) tab.Pressed = () =>
        {
            ticket = shown.TicketId;
            Look();
        };
        if (View.Tickets.More is { } more) Wire(more, () => Run(async () =>
        {
            if (!Game.HasGlintcoins(cup.TicketPrice, Failed, Referral)) return;
            // the price may be scrolled out of sight, beside the other tickets
            if (await Game.Dialogs.Confirms("Another ticket", $"{cup.RegistrationText}?", no: "Not now")) await BuyTicket();
        }), "INDEPENDENCE_CUP_DASHBOARD_REGISTER_CLICKED");
        Wire(View.BoostButton, () => ChangeBoost(cup), "INDEPENDENCE_BOOST_BUTTON_CLICKED");
        CupMatches = cup.MatchesData;
        Wire(View.FixturesButton, OpenMatches, "INDEPENDENCE_CUP_FIXTURES_CLICKED");
    }

    async Task BuyTicket()
    {
        var answer = await Request(
            ApiHelper.RegisterForIndependenceCup(),
            refused: answer => Game.RefuseEntry(answer, Failed, Referral));
        if (answer != null) Show(answer.IndependenceDayCupDetails);
        // the draw may be over, or the ticket may have been bought although the response was lost
        else Look();
    }

    void ChangeBoost(IndependenceCupDetailsData cup)
    {
        string team = cup.RegisteredTickets.Find(shown => shown.TicketId == cup.CurrentTicket)?.TeamName ?? "";
        var popup = Show(new BoostView(team, cup.BoostData, cup.BoostHelps, cup.BoostType - 1));
        popup.CloseButton.Pressed += () => Game.Events.Log("INDEPENDENCE_CUP_BOOST_POPUP_CLOSED");
        popup.ApplyButton.Denied = () => Game.Events.Log("INDEPENDENCE_CUP_BOOST_APPLIED");
        popup.ApplyButton.Pressed = () => Run(async () =>
        {
            Game.Events.Log("INDEPENDENCE_CUP_BOOST_APPLIED");
            if (await Request(ApiHelper.IndependenceCupBoostType(popup.Boosts.Chosen + 1, cup.CurrentTicket)) == null) return;
            popup.Leave();
            Look();
        });
    }
}
