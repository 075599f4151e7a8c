namespace Vantrel.Game;

/// <param name="Id">The ticket to show first, or -1 to let the server choose.</param>
[Page(PageNames.IndependenceCup, "Independence Cup", Icon.ShieldStar, Tab = Tab.Tournament)]
public sealed record ToIndependenceCup(int Id = -1) : Route;

/// <summary>
/// Shows the cup for one of the manager's tickets. Each ticket stands for a separate team with its own matches and its
/// own boost.
/// </summary>
public sealed class IndependenceCupController : CupControllerBase<IndependenceCupView, ToIndependenceCup>
{
    /// <summary>The event to log when the manager can't buy a ticket.</summary>
    const string FailureEvent = "INDEPENDENCE_CUP_REGISTRATION_FAILED";

    /// <summary>Tells the shop where the manager comes from if they need Glintcoins for a ticket.</summary>
    const string Referral = "independence_cup";

    int ticketId;

    protected override void OnStart()
    {
        ticketId = Args.Id;
        Wire(View.JoinButton, () => Run(BuyTicket), "INDEPENDENCE_JOIN_BUTTON_CLICKED");
        Wire(View.RulesButton, new ToGameManualCategory(ManualTopic.IndependenceCup), "INDEPENDENCE_RULES_CLICKED");
        Wire(
            View.Poster.InfoButton,
            new ToGameManualCategory(ManualTopic.IndependenceCup),
            "INDEPENDENCE_RULES_CLICKED"
        );
        base.OnStart();
    }

    ApiRequest<IndependenceCupResponse> CupRequest => ApiHelper.GetIndependenceCupData(ticketId);

    protected override void Refresh() => Load(View, CupRequest, page => Show(page.Cup));

    void Show(IndependenceCupPage cup)
    {
        ticketId = cup.ShownTicketId;
        // remember which ticket is shown, because refreshing the same one needs no loading indicator
        View.Part.Source = CupRequest;
        View.Show(cup, OwnTeamId, View.GetOwnShirt());
        Action? countdownCompleted = cup.TimeLeft > 0 ? Refresh : null;
        View.Poster.CountdownCompleted = countdownCompleted;
        View.Match.CountdownCompleted = countdownCompleted;
        if (cup.NextMatch.Id > 0)
            WireMatch(
                View.Match,
                cup.NextMatch,
                "INDEPENDENCE_CUP_SETLINUP_CLICKED",
                "INDEPENDENCE_CUP_SETLINUP_CLICK_SUCCESS"
            );
        WireTickets(cup);
        Wire(View.BoostButton, () => ShowBoosts(cup), "INDEPENDENCE_BOOST_BUTTON_CLICKED");
        CupMatches = cup.Matches;
        Wire(View.FixturesButton, OpenMatches, "INDEPENDENCE_CUP_FIXTURES_CLICKED");
    }

    /// <summary>Makes each ticket show its team, and the last one sell another ticket.</summary>
    void WireTickets(IndependenceCupPage cup)
    {
        foreach (var (ticket, tab) in cup.RegisteredTickets.Zip(View.Tickets.Tickets))
            tab.Pressed = () =>
            {
                ticketId = ticket.TicketId;
                Refresh();
            };
        if (View.Tickets.BuyButton is { } buyButton)
            Wire(buyButton, () => Run(() => BuyAnotherTicket(cup)), "INDEPENDENCE_CUP_DASHBOARD_REGISTER_CLICKED");
    }

    async Task BuyAnotherTicket(IndependenceCupPage cup)
    {
        if (!Game.CheckGlintcoins(cup.TicketPrice, FailureEvent, Referral))
            return;
        // ask for confirmation, because the price may be scrolled out of sight if there are several tickets
        if (await Game.Dialogs.Confirm("Buy another ticket?", cup.TicketOfferText, no: "Not now"))
            await BuyTicket();
    }

    async Task BuyTicket()
    {
        var answer = await Request(ApiHelper.EnterIndependenceCup(), refused: refusal =>
            Game.ShowEntryRefusal(refusal, FailureEvent, Referral)
        );
        if (answer != null)
        {
            Show(answer.Cup);
            return;
        }
        // the draw may be over, or the ticket may have been bought although the response was lost
        Refresh();
    }

    void ShowBoosts(IndependenceCupPage cup)
    {
        string team = cup.RegisteredTickets.Find(ticket => ticket.TicketId == cup.ShownTicketId)?.TeamName ?? "";
        var popup = Show(new BoostView(team, cup.BoostNames, cup.BoostEffects, cup.BoostNumber - 1));
        popup.CloseButton.Pressed += () => Game.Events.Log("INDEPENDENCE_CUP_BOOST_POPUP_CLOSED");
        // the log counts all presses, even if no new boost has been chosen yet
        popup.ApplyButton.DisabledPressed = () => Game.Events.Log("INDEPENDENCE_CUP_BOOST_APPLIED");
        popup.ApplyButton.Pressed = () => Run(() => ApplyBoost(popup, cup.ShownTicketId));
    }

    async Task ApplyBoost(BoostView popup, int ticketId)
    {
        Game.Events.Log("INDEPENDENCE_CUP_BOOST_APPLIED");
        int boostNumber = popup.Boosts.SelectedIndex + 1;
        var answer = await Request(ApiHelper.SetIndependenceCupBoost(boostNumber, ticketId));
        if (answer == null)
            return;
        popup.ClosePopup();
        Refresh();
    }
}
