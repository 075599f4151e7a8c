/*
 * Loads the match day with the ID from the route and connects the view's buttons to requests about
 * it. Refresh keeps the answer in day, where ShowOpponent later finds the manager's own club, and
 * gives the view the callbacks for lending and for the line-up. The actions stop quietly when a
 * request brings no answer. A challenge leaves for the match summary, while lending opens a second
 * popup and reloads this one afterwards.
 */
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
            // Adds the challenges that both alliances have used: 2 and 1 give 3 matches to list,
            // while 0 and 0 disable the link and give the reason.
            int matchCount = day.AllianceADetails.UsedChallengeCount + day.AllianceBDetails.UsedChallengeCount;
            View.MatchesLink.SetEnabled(matchCount > 0, "No matches!");
        });

    async Task Challenge()
    {
        // Keeps the selected club in a local variable, so the message after the request names the
        // club that was challenged even if the selection has changed meanwhile. Without a
        // selection, nothing happens.
        if (View.SelectedOpponent is not { } club)
            return;
        if (await Request(ApiHelper.ChallengeCupOpponent(Args.Id, club.TeamId)) is not { } answer)
            return;
        Game.Dialogs.ShowToast($"You have challenged {club.TeamName}");
        View.ClosePopup();
        Game.Go(new ToMatchSummary(answer.MatchId));
    }

    async Task ShowOpponent()
    {
        if (View.SelectedOpponent is not { } club)
            return;
        if (await Request(ApiHelper.GetAllianceOpponentLineup(Args.Id, club.TeamId)) is not { } lineup)
            return;
        // Finds the manager's club among the clubs of alliance A. If it isn't there, the popup
        // gets null instead of a pair of star ratings.
        var ownClub = day.AllianceAClubs.Find(other => other.TeamId == Game.Manager.ClubId);
        Game.OpenPopup(
            new ToOpponentSide(
                club.TeamName,
                club.ClubLogoUrl,
                lineup.BattingOrder,
                lineup.BowlingOrder,
                ownClub == null ? null : (ownClub.BattingStars, ownClub.BowlingStars)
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
        // Stops here when there is nobody to lend, so that the manager doesn't face a popup with
        // an empty list.
        if (lendable.Players.Count == 0)
        {
            Game.Dialogs.ShowAssistantToast("None of your players can help them right now.");
            return;
        }
        var borrower = new User
        {
            TeamId = club.TeamId,
            TeamName = club.TeamName,
            ClubLogoUrl = club.ClubLogoUrl,
        };
        // Both callbacks ignore the club they are given, because the only receiver is the one for
        // whom the players were requested. The {0} must stay in the consequence, a plain string,
        // as LendPlayerController puts the club's name there.
        var route = new ToLendPlayer(
            Explanation: $"You can lend {ClubRules.MaxLentPlayers} players for a match day, one per club. They still play for you in your league.",
            Receivers: [borrower],
            GetPlayers: _ => lendable.Players,
            Consequence: "He'll play for {0} today, so you can't use him in the cup.",
            CreateRequest: (player, _) => ApiHelper.LendMatchDayPlayer(Args.Id, player.Id, club.TeamId)
        );
        // Waits until the popup has closed, and reloads whether or not a player was lent, since a
        // refusal can mean that the match day has changed.
        await Game.OpenPopup(route).UntilClosed();
        Refresh();
    }
}
