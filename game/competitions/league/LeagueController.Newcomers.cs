namespace Vantrel.Game;

/// <summary>Shows the qualifier leagues in which new managers start, and introduces the managers to them.</summary>
public sealed partial class LeagueController
{
    const int FirstMatches = 3;
    const int TutorialStep = 1;

    bool isWelcomed;

    /// <summary>
    /// Called if the league isn't ready, because a new manager's league is still being created. If the manager has
    /// already moved up into a division, loads the division instead.
    /// </summary>
    void OnLeagueNotReady(ApiResponse refusal)
    {
        if (refusal.Status != ResponseStatus.LeagueNotReady)
            return;
        Game.Server.UpdateManager(refusal.CurrentUserData);
        if (Args.Id <= 0 && !Game.Manager.IsNewcomer)
            Load();
    }

    void Render(QualifierLeaguePage data)
    {
        Game.Events.LogForNewManager("LEAGUE_PAGE_REQUEST_RECIEVED");
        var league = data.League;
        Render(
            new()
            {
                League = new()
                {
                    Id = league.Id,
                    Name = league.GetDisplayName(),
                    Table = league.Table,
                    ChatBoxId = league.ChatBoxId,
                    AllStarTeam = league.AllStarTeam,
                },
                BookmarkId = data.BookmarkId,
                NextLeagueMatch = data.NextLeagueMatch,
                SecondsUntilNextMatch = data.SecondsUntilNextMatch,
                ChatMessages = data.ChatMessages,
                NoMatchText = data.NoMatchText,
                NoMatchTimeLeft = data.NoMatchTimeLeft,
            },
            LeagueZones.OfQualifier(league.LeagueLevel)
        );
        View.Title = league.GetDisplayName();
        int untilPromotion = data.SecondsUntilPromotion;
        // once all matches have been played, the season's panel counts down to the promotions, so the page needs no
        // second countdown
        bool hasSeasonCountdown = View.Season.Active && data.NoMatchTimeLeft > 0;
        View.Promotions.Show(
            untilPromotion > 0 && !hasSeasonCountdown ? $"Promotions to {GoalOf(league.LeagueLevel)} in" : "",
            untilPromotion
        );
        if (league.Id == 0)
        {
            Introduce(others: league.Table.Count - 1);
            return;
        }
        int played = league.Table.Find(club => club.TeamId == OwnTeamId)?.MatchesPlayed ?? 0;
        View.TipsButton.Pressed = () => Game.Dialogs.ShowHelp(AdviceFor(league.LeagueLevel, played));
        if (Args.HasJustJoined && !isWelcomed)
            Welcome(league.LeagueLevel);
    }

    /// <summary>Introduces a league that the club hasn't joined yet.</summary>
    void Introduce(int others)
    {
        if (!Teach(LeagueLessons.LeagueToJoin(others), View))
            return;
        Game.Events.LogForNewManager("VISITED_TUT_LEAGUE_PAGE");
        Game.Server.SendAndForget(ApiHelper.UpdateOnboardingStep("FAKE_LEAGUE_PAGE"));
    }

    /// <summary>
    /// Celebrates that the club has joined a league, and shows what there is to do before its first match.
    /// </summary>
    void Welcome(int level)
    {
        isWelcomed = true;
        Game.Events.LogForNewManager("LEAGUE_PAGE_FIRST_VISIT");
        CompletedTasksBanner.Show(
            Game,
            CompletedTaskRow.Of(new() { Message = "We've joined a league", Reputation = ClubRules.JoinReputation })
        );
        Game.Events.LogTutorialStep(TutorialStep);
        if (page.NextLeagueMatch is { Id: -1 } or { IsLive: true } or { HasSetLineup: true })
            return;
        Run(async () =>
        {
            // wait until the manager has read the news. They may have left the page by then
            await RootView.Screen!.Time.Until(() => !Game.HasNews && !Game.IsOccupied, every: .2);
            if (!RootView.IsVisible)
                return;
            string wait = Quantity.Of(Math.Max(1, View.Season.SecondsToMatch / 60), "min");
            Game.Assistant.Advise(
                LeagueLessons.FirstLeagueMatch(
                    page.League.Table.Count,
                    ClubRules.PromotedCount(level),
                    GoalOf(level),
                    wait
                ),
                OpenNextStep
            );
        });
    }

    /// <summary>Returns the division into which the best clubs of a league are promoted.</summary>
    static string GoalOf(int level) => level == 1 ? "Division VIII" : "Division VII";

    static string AdviceFor(int level, int matchesPlayed)
    {
        bool isNew = level == 1 || matchesPlayed < FirstMatches;
        return "League matches are our top priority. They are T20 matches, and there is one every "
            + (level == 1 ? "seven and a half minutes. " : "quarter of an hour. ")
            + "We will play every team in our league twice: once in our stadium and once in theirs.\n\n"
            + "Any tactical decisions affecting the game must be made beforehand. Once the game begins, it's all in the players' hands. They will, however, "
            + "play as per your instructions.\n\n"
            + (level == 1 ? "" : "Our preparation level for each match will determine how well we perform. ")
            + "To ensure that we're prepared, make sure the following tasks are completed before every match:\n"
            + (
                isNew
                    ? "1. Select our best possible playing XI\n"
                    : "1. Give fitness sessions to our players in the gym\n"
            )
            + "2. Train our players to give their skills a boost\n\nIn addition, "
            + (isNew ? "giving gym sessions to our players and " : "")
            + "buying good players from the auction will "
            + (isNew ? "" : "also ")
            + "help strengthen our squad.\n\n"
            + $"The top {ClubRules.PromotedCount(level)} teams at the end of the season will be promoted to {GoalOf(level)}. Good luck!";
    }
}
