namespace Vantrel.Game;

/// <summary>Base class for pages from which the manager can enter tournaments.</summary>
public abstract class TournamentControllerBase<TView, TRoute> : CupControllerBase<TView, TRoute>
    where TView : View, new()
    where TRoute : Route
{
    /// <summary>Shows the prizes of a tournament, and lets the manager join it.</summary>
    /// <param name="timeLeft">The seconds until the draw. The card's own value may be out of date.</param>
    /// <param name="winners">The latest winners of all tournaments.</param>
    protected void ShowDetails(TournamentCard card, int timeLeft, List<TournamentWinner> winners)
    {
        var details = new TournamentDetailsView(card, timeLeft, winners);
        details.JoinButton.Pressed = () => Run(() => Join(card, details));
        // close the popup after the draw: the page below it offers the next tournament
        details.CountdownCompleted = () =>
        {
            details.ClosePopup();
            Game.Dialogs.ShowToast($"The {card.TournamentTitle} has been drawn. The next one is open!");
        };
        Show(details);
    }

    async Task Join(TournamentCard card, TournamentDetailsView details)
    {
        string log = $"TOURNAMENT_{card.TournamentType.ToUpperInvariant()}_{card.EntryFee}_JOINED";
        int missing = (int)(card.EntryFee - card.RefundedFee - Game.Manager.Glintcoins);
        if (missing > 0)
        {
            string words =
                $"You need {Quantity.Of(missing, Game.Manager.Glintcoins > 0 ? "more Glintcoin" : "Glintcoin")} to enter this tournament!";
            Game.OfferGlintcoins(words, $"{log}_FAILED_INSUFFICIENT_GLINTCOINS", "tournament_list_page");
            return;
        }
        if (
            card.TournamentToLeave != ""
            && !await Game.Dialogs.Confirm(
                $"Leave the {card.TournamentToLeave}?",
                $"We can only play in one tournament at a time. You'll get {Quantity.Of(card.RefundedFee, "Glintcoin")} back.",
                "Leave it",
                "Stay",
                loses: true
            )
        )
            return;
        var request = ApiHelper.EnterTournament(card.TournamentId);
        if (await Request(request, loading: "Joining...", refused: ShowTooLate) is not { } joined)
            return;
        Game.Events.LogPurchase($"{log}_SUCCESS");
        details.ClosePopup();
        Game.Go(new ToTournament(joined.TournamentId));

        // close the popup if somebody else has taken the last place: the page below it offers the next tournament
        void ShowTooLate(ApiResponse answer)
        {
            details.ClosePopup();
            Game.Dialogs.ShowToast(answer);
            Refresh();
        }
    }
}
