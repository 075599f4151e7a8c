/*
 * Loads the terms of a rematch for one lost match, fills the popup with them and wires its two
 * ways out. SendButton submits the challenge at once with the chosen pitch, while BlitzButton
 * hands over to the general challenge popup. The buttons are wired in ShowTerms, because both need
 * the rival's id from the loaded terms.
 */
namespace Vantrel.Game;

/// <param name="MatchId">The match that was lost.</param>
[Page("RevengeMatchModalBg", "Revenge match", Icon.Sword, Placement = PagePlacement.Popup)]
public sealed record ToRevenge(int MatchId, string Referral = "") : Route;

/// <summary>Challenges a club that has beaten the manager's club to a rematch.</summary>
public sealed class RevengeController : BaseController<RevengeView, ToRevenge>
{
    protected override void OnStart() => Load(View, ApiHelper.GetRevengeOptions(Args.MatchId), ShowTerms);

    void ShowTerms(TeamPage terms)
    {
        var own = terms.CurrentUserData;
        View.Versus.Show(own.ClubLogoUrl, own.TeamName, terms.ChallengedTeam.User.ClubLogoUrl, terms.RivalTeamName);
        View.Versus.Shirts = (Shirts.Of(own.ShirtType), Shirts.Of(terms.ChallengedTeamShirtType));
        // The remembered pitch is assigned before Show lists the choices, and the same property is
        // read back as the draft.
        View.Pitch.RememberedName = PersistDraft(() => View.Pitch.RememberedName, "pitch");
        View.Pitch.Show(terms.PitchChoices);
        View.ShowRemark(terms.RevengeMessage);
        View.Glintcoins.Show(Game.Manager.Glintcoins);
        View.ShowFees(terms.DefaultGlintcoinCost, terms.BlitzFee);
        View.BlitzButton.Active = !terms.HideBlitz;
        Wire(View.BlitzButton, () => OfferBlitz(terms.RivalTeamId), "REVENGE_POPUP_BLITZ_CLICKED", sells: true);
        View.SendButton.Pressed = () => Run(() => Send(terms.RivalTeamId));
    }

    /// <summary>
    /// Nothing is submitted here. The lost match travels along as the route's LineupMatchId, its
    /// fourth argument.
    /// </summary>
    void OfferBlitz(int rivalId)
    {
        const string Referral = "challenge_from_revenge_match_popup_blitz_mode_button";
        Close();
        Game.Go(new ToChallenge(rivalId, "Blitz", Referral, Args.MatchId));
    }

    async Task Send(int rivalId)
    {
        var request = ApiHelper.SubmitRevengeMatchChallenge(
            Args.MatchId,
            rivalId,
            ChallengeTimeSlot.AtOnce,
            View.Pitch.Id,
            Args.Referral,
            View.Pitch.CustomPitchForm
        );
        // Without an answer the method stops here, so the popup and the chosen pitch stay as they
        // are. A refusal goes to OfferGlintcoins.
        var answer = await Request(request, refused: OfferGlintcoins);
        if (answer == null)
            return;
        View.Go(new ToTeam(rivalId));
        // the list shows when and where the match is played
        Game.Go(new ToPendingRequests());
        Game.Dialogs.ShowToast(answer);
    }

    void OfferGlintcoins(ApiResponse refusal) =>
        Game.OfferGlintcoins(
            refusal,
            "REVENGE_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS",
            "Challenge_popup_buy_button"
        );
}
