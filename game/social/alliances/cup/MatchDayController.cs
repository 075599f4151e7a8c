namespace Vantrel.Game;

[Page(PageNames.AllianceMatchDay, "Match day", Icon.SwordCross, Placement = PagePlacement.Popup)]
public sealed record ToAllianceMatchDay(int Id) : Route;

/// <summary>
/// Shows a match day of the Alliance Cup, on which the manager challenges clubs, sets a line-up, and lends players.
/// </summary>
public sealed class MatchDayController : BaseController<MatchDayView, ToAllianceMatchDay>
{
    AllianceMatchDay day = new();

    protected override void OnStart()
    {
        View.ChallengeButton.Pressed = () => Run(Challenge);
        View.LineupButton.Pressed = () => Run(ShowOpponent);
        View.MatchesLink.Pressed = () => Run(ShowMatches);
        // reload the page when other members of the two alliances have played
        AutoRefresh(Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetAllianceMatchDay(Args.Id), data =>
        {
            day = data.MatchDay;
            View.Show(
                day,
                Game.Manager.ClubId,
                data.WhyNotChallenge,
                club => Run(() => Lend(club)),
                () => Game.Go(new ToLineup(AllianceMatchDayId: Args.Id))
            );
            View.MatchesLink.SetEnabled(
                day.AllianceADetails.UsedChallengeCount + day.AllianceBDetails.UsedChallengeCount > 0,
                "No matches!"
            );
        });

    async Task Challenge()
    {
        if (
            View.SelectedOpponent is not { } club
            || await Request(ApiHelper.ChallengeCupOpponent(Args.Id, club.TeamId)) is not { } played
        )
            return;
        Game.Dialogs.ShowToast($"You have challenged {club.TeamName}");
        View.ClosePopup();
        Game.Go(new ToMatchSummary(played.MatchId));
    }

    async Task ShowOpponent()
    {
        if (
            View.SelectedOpponent is not { } club
            || await Request(ApiHelper.GetAllianceOpponentLineup(Args.Id, club.TeamId)) is not { } side
        )
            return;
        var own = day.AllianceAClubs.Find(one => one.TeamId == Game.Manager.ClubId);
        Game.OpenPopup(
            new ToOpponentSide(
                club.TeamName,
                club.ClubLogoUrl,
                side.BattingOrder,
                side.BowlingOrder,
                own == null ? null : (own.BattingStars, own.BowlingStars)
            )
        );
    }

    async Task ShowMatches()
    {
        if (await Request(ApiHelper.GetAllianceMatchDayMatches(Args.Id)) is not { } answer)
            return;
        Show(new DayMatchesView(answer.Matches, Game.Manager.ClubId, match => Game.Go(new ToMatchSummary(match.Id))));
    }

    async Task Lend(MatchDayClub club)
    {
        if (await Request(ApiHelper.GetLendableMatchDayPlayers(Args.Id, club.TeamId)) is not { } lendable)
            return;
        if (lendable.Players.Count == 0)
        {
            Game.Dialogs.ShowAssistantToast("You don't have enough players to lend one.");
            return;
        }
        await Game.OpenPopup(
                new ToLendPlayer(
                    $"You can lend {ClubRules.MaxLentPlayers} players for a match day, one per club. They still play for you in your league.",
                    [
                        new()
                        {
                            TeamId = club.TeamId,
                            TeamName = club.TeamName,
                            ClubLogoUrl = club.ClubLogoUrl,
                        },
                    ],
                    _ => lendable.Players,
                    "He'll play for {0} today, so you can't use him in the cup.",
                    (player, _) => ApiHelper.LendMatchDayPlayer(Args.Id, player.Id, club.TeamId)
                )
            )
            .UntilClosed();
        Refresh();
    }
}
