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
        string eventPrefix = $"TOURNAMENT_{card.TournamentType.ToUpperInvariant()}_{card.EntryFee}_JOINED";
        // leaving another tournament refunds its fee
        int missingGlintcoins = (int)(card.EntryFee - card.RefundedFee - Game.Manager.Glintcoins);
        if (missingGlintcoins > 0)
        {
            OfferGlintcoins(missingGlintcoins, $"{eventPrefix}_FAILED_INSUFFICIENT_GLINTCOINS");
            return;
        }
        if (!await ConfirmLeaving(card))
            return;
        var request = ApiHelper.EnterTournament(card.TournamentId);
        if (await Request(request, loading: "Joining...", refused: ShowTooLate) is not { } joined)
            return;
        Game.Events.LogSalesEvent($"{eventPrefix}_SUCCESS");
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

    void OfferGlintcoins(int missing, string log)
    {
        string unit = Game.Manager.Glintcoins > 0 ? "more Glintcoin" : "Glintcoin";
        string message = $"You need {Quantity.Of(missing, unit)} to enter this tournament!";
        Game.OfferGlintcoins(message, log, "tournament_list_page");
    }

    /// <summary>
    /// Returns whether the manager agrees to leave their current tournament, or has none that they would leave.
    /// </summary>
    async Task<bool> ConfirmLeaving(TournamentCard newTournament)
    {
        if (newTournament.TournamentToLeave == "")
            return true;
        string refund = Quantity.Of(newTournament.RefundedFee, "Glintcoin");
        return await Game.Dialogs.Confirm(
            $"Leave the {newTournament.TournamentToLeave}?",
            $"We can only play in one tournament at a time. You'll get {refund} back.",
            "Leave it",
            "Stay",
            loses: true
        );
    }
}
