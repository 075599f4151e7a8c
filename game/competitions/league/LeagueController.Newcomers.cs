namespace Vantrel.Game;

/// <summary>Shows the qualifier leagues in which new managers start, and introduces the managers to them.</summary>
public sealed partial class LeagueController
{
    /// <summary>The level of the qualifiers, in which new clubs start. All other leagues are in Division VIII.</summary>
    const int QualifierLevel = 1;

    /// <summary>The number of matches during which managers get advice for beginners.</summary>
    const int FirstMatches = 3;

    /// <summary>The number of the tutorial step that is logged once the club has joined its first league.</summary>
    const int TutorialStep = 1;

    /// <summary>The event has been stored under this misspelt name for years.</summary>
    const string PageReceivedEvent = "LEAGUE_PAGE_REQUEST_RECIEVED";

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
        if (IsOwnLeague && !Game.Manager.IsNewcomer)
            Load();
    }

    void Render(QualifierLeaguePage data)
    {
        Game.Events.LogForNewManager(PageReceivedEvent);
        var league = data.League;
        Render(ToLeaguePage(data), LeagueZones.OfQualifier(league.LeagueLevel));
        View.Title = league.GetDisplayName();
        ShowTimeUntilPromotion(data);

        int matchesPlayed = OwnStanding?.MatchesPlayed ?? 0;
        View.TipsButton.Pressed = () => Game.Dialogs.ShowHelp(GetAdvice(league.LeagueLevel, matchesPlayed));

        // before a new manager joins, the server sends a league without an ID as a preview
        bool hasJoined = league.Id != 0;
        if (!hasJoined)
            Introduce(others: league.Table.Count - 1);
        else if (Args.HasJustJoined && !isWelcomed)
            Welcome(league.LeagueLevel);
    }

    static LeaguePage ToLeaguePage(QualifierLeaguePage data) =>
        new()
        {
            League = new()
            {
                Id = data.League.Id,
                Name = data.League.GetDisplayName(),
                Table = data.League.Table,
                ChatBoxId = data.League.ChatBoxId,
                AllStarTeam = data.League.AllStarTeam,
            },
            BookmarkId = data.BookmarkId,
            NextLeagueMatch = data.NextLeagueMatch,
            SecondsUntilNextMatch = data.SecondsUntilNextMatch,
            ChatMessages = data.ChatMessages,
            NoMatchText = data.NoMatchText,
            NoMatchTimeLeft = data.NoMatchTimeLeft,
        };

    void ShowTimeUntilPromotion(QualifierLeaguePage data)
    {
        // once all matches have been played, the season's panel counts down to the promotions, so the page needs no
        // second countdown
        bool hasSeasonCountdown = View.Season.Active && data.NoMatchTimeLeft > 0;
        bool hasCountdown = data.SecondsUntilPromotion > 0 && !hasSeasonCountdown;
        string text = hasCountdown ? $"Promotions to {GetNextDivision(data.League.LeagueLevel)} in" : "";
        View.Promotions.Show(text, data.SecondsUntilPromotion);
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
        var task = CompletedTaskRow.Create(
            new() { Message = "We've joined a league", Reputation = ClubRules.JoinReputation }
        );
        CompletedTasksBanner.Show(Game, task);
        Game.Events.LogTutorialStep(TutorialStep);
        bool canSetLineup = page.NextLeagueMatch is { Id: not -1, IsLive: false, HasSetLineup: false };
        if (canSetLineup)
            Run(() => AdviseOnFirstMatch(level));
    }

    /// <summary>Waits until the manager has read the news, and then suggests to set the line-up.</summary>
    async Task AdviseOnFirstMatch(int level)
    {
        await RootView.Screen!.Time.Until(() => !Game.HasNews && !Game.IsOccupied, every: .2);
        // the manager may have left the page in the meantime
        if (!RootView.IsVisible)
            return;
        var advice = LeagueLessons.FirstLeagueMatch(
            page.League.Table.Count,
            ClubRules.GetPromotedCount(level),
            GetNextDivision(level),
            wait: Quantity.Of(Math.Max(1, View.Season.SecondsToMatch / 60), "min")
        );
        Game.Assistant.Advise(advice, OpenNextStep);
    }

    /// <summary>Returns the division into which the best clubs of a league are promoted.</summary>
    static string GetNextDivision(int level) => level == QualifierLevel ? "Division VIII" : "Division VII";

    static string GetAdvice(int level, int matchesPlayed)
    {
        bool isQualifier = level == QualifierLevel;
        string interval = isQualifier ? "seven and a half minutes" : "quarter of an hour";
        // managers learn about the gym after a few matches
        bool knowsGym = !isQualifier && matchesPlayed >= FirstMatches;
        // if the manager knows the gym, it is already on the list of tasks
        string furtherHelp = knowsGym
            ? "buying good players from the auction will also help"
            : "giving gym sessions to our players and buying good players from the auction will help";
        string[] paragraphs =
        [
            $"League matches are our top priority. They are T20 matches, and there is one every {interval}. "
                + "We will play every team in our league twice: once in our stadium and once in theirs.",
            "Any tactical decisions affecting the game must be made beforehand. "
                + "Once the game begins, it's all in the players' hands. "
                + "They will, however, play as per your instructions.",
            ListTasks(isQualifier, knowsGym),
            $"In addition, {furtherHelp} strengthen our squad.",
            $"The top {ClubRules.GetPromotedCount(level)} teams at the end of the season will be promoted to "
                + $"{GetNextDivision(level)}. Good luck!",
        ];
        return string.Join("\n\n", paragraphs);
    }

    /// <summary>Lists what the manager should do before every match.</summary>
    static string ListTasks(bool isQualifier, bool knowsGym)
    {
        string reason = isQualifier ? "" : "Our preparation level for each match will determine how well we perform. ";
        string firstTask = knowsGym
            ? "Give fitness sessions to our players in the gym"
            : "Select our best possible playing XI";
        return $"{reason}To ensure that we're prepared, make sure the following tasks are completed before every match:\n"
            + $"1. {firstTask}\n"
            + "2. Train our players to give their skills a boost";
    }
}
