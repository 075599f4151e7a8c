namespace Vantrel.Game;

/// <param name="MatchId">The match that was lost.</param>
[Page("RevengeMatchModalBg", "Revenge match", Icon.Sword, Placement = PagePlacement.Popup)]
public sealed record ToRevenge(int MatchId, string Referral = "") : Route;

/// <summary>Challenges a club that has beaten the manager's club to a rematch.</summary>
public sealed class RevengeController : BaseController<RevengeView, ToRevenge>
{
    protected override void OnStart() => Load(View, ApiHelper.GetRevengeOptions(Args.MatchId), offer =>
        {
            var own = offer.CurrentUserData;
            View.Versus.Show(own.ClubLogoUrl, own.TeamName, offer.ChallengedTeam.User.ClubLogoUrl, offer.RivalTeamName);
            View.Versus.Shirts = (Shirts.Of(own.ShirtType), Shirts.Of(offer.ChallengedTeamShirtType));
            View.Pitch.RememberedName = PersistDraft(() => View.Pitch.RememberedName, "pitch");
            View.Pitch.Show(offer.PitchChoices);
            View.ShowRemark(offer.RevengeMessage);
            View.Glintcoins.Show(Game.Manager.Glintcoins);
            View.ShowFees(offer.DefaultGlintcoinCost, offer.BlitzFee);
            View.BlitzButton.Active = !offer.HideBlitz;
            Wire(
                View.BlitzButton,
                () =>
                {
                    Close();
                    Game.Go(
                        new ToChallenge(
                            offer.RivalTeamId,
                            "Blitz",
                            "challenge_from_revenge_match_popup_blitz_mode_button",
                            Args.MatchId
                        )
                    );
                },
                "REVENGE_POPUP_BLITZ_CLICKED",
                sells: true
            );
            View.SendButton.Pressed = () => Run(() => Send(offer.RivalTeamId));
        });

    async Task Send(int rivalId)
    {
        if (
            await Request(
                ApiHelper.SubmitRevengeMatchChallenge(
                    Args.MatchId,
                    rivalId,
                    ChallengeTimeSlot.AtOnce,
                    View.Pitch.Id,
                    Args.Referral,
                    View.Pitch.CustomPitchForm
                ),
                refused: answer =>
                    Game.OfferGlintcoins(
                        answer,
                        "REVENGE_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS",
                        "Challenge_popup_buy_button"
                    )
            )
            is not { } sent
        )
            return;
        View.Go(new ToTeam(rivalId));
        Game.Dialogs.ShowToast(sent);
    }
}
