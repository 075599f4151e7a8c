namespace Vantrel.Server.Tests;

/// <summary>Tests series of five matches that two clubs play for one bounty.</summary>
public sealed partial class ChallengeTests
{
    const string SeriesName = "Roses";
    const int Bounty = 50_000;
    const int MoneyBefore = 200_000;

    /// <summary>The pitch of each match in the series.</summary>
    static readonly List<int> pitches =
    [
        Pitches.Flat,
        Pitches.Sporting,
        Pitches.Green,
        Pitches.Crumbling,
        Pitches.Flat,
    ];

    /// <summary>The first times at which a manager can play the matches of a series against a rival.</summary>
    static List<long> GetSeriesTimes(GameClient game, int rival) =>
        [.. game.Send(ApiHelper.GetBilateralSeriesOptions(rival)).TimeSlots.Take(pitches.Count)];

    /// <summary>
    /// Requests a series at the first possible times. Both clubs have enough money for the bounty; the manager's own
    /// has exactly <see cref="MoneyBefore"/>.
    /// </summary>
    ClubChallenge RequestSeries(Club rival, List<int>? chosenPitches = null)
    {
        ChangeWorld(() =>
        {
            World.Bank.Pay(OwnClub, MoneyBefore - OwnClub.Money, MoneyKind.Others, "Test");
            World.Bank.Pay(rival, 900_000, MoneyKind.Others, "Test");
        });
        var times = GetSeriesTimes(Game, rival.Id);
        Game.ExpectSuccess(
            ApiHelper.SubmitBilateralSeries(rival.Id, SeriesName, Bounty, chosenPitches ?? pitches, times)
        );
        return World.SentChallengesOf(OwnClub.Id).Single();
    }

    /// <summary>Requests a series that the rival accepts, and returns its matches.</summary>
    List<ClubMatch> ArrangeSeries(Club rival, List<int>? chosenPitches = null)
    {
        int request = RequestSeries(rival, chosenPitches).Id;
        ChangeWorld(() => World.Challenges.Accept(rival, request));
        return MatchesAgainst(rival, SeriesMatches.Kind);
    }

    [Fact]
    public void Series_is_played_on_the_chosen_pitches()
    {
        List<int> chosenPitches = [Pitches.Green, Pitches.Green, Pitches.Crumbling, Pitches.Flat, Pitches.Sporting];

        var matches = ArrangeSeries(SimilarClub, chosenPitches);

        Assert.Equal(chosenPitches, matches.ConvertAll(match => match.PitchId));
    }

    [Fact]
    public void Series_is_played_at_the_chosen_times()
    {
        var rival = SimilarClub;
        var chosenTimes = GetSeriesTimes(Game, rival.Id);

        var matches = ArrangeSeries(rival);

        Assert.Equal(chosenTimes, matches.ConvertAll(match => World.Clock.UnixOf(match.StartsAt)));
    }

    [Fact]
    public void Clubs_take_turns_as_hosts_even_if_the_times_were_not_chosen_in_order()
    {
        var rival = SimilarClub;
        var times = GetSeriesTimes(Game, rival.Id);
        (times[1], times[4]) = (times[4], times[1]);

        Game.ExpectSuccess(ApiHelper.SubmitBilateralSeries(rival.Id, SeriesName, 0, pitches, times));

        var series = World.SentChallengesOf(OwnClub.Id).Single();
        int own = OwnClub.Id;
        Assert.Equal([own, rival.Id, own, rival.Id, own], series.Matches.ConvertAll(match => match.HostId));
    }

    [Fact]
    public void Matches_of_a_series_are_numbered()
    {
        var fourthMatch = ArrangeSeries(SimilarClub)[3];
        Assert.Equal("Series, match 4 of 5", MatchCards.Create(fourthMatch, World).Title);
    }

    /// <summary>The times that the page offers are those at which both clubs are free.</summary>
    [Fact]
    public void Series_does_not_overlap_with_the_clubs_other_matches()
    {
        var seriesMatches = ArrangeSeries(SimilarClub);

        var otherMatches = World.MatchesOf(OwnClub.Id).Except(seriesMatches).ToList();
        Assert.NotEmpty(otherMatches);
        Assert.All(seriesMatches, match =>
            Assert.DoesNotContain(otherMatches, other =>
                Math.Abs(other.StartsAt - match.StartsAt) < ClubLeague.MatchLength
            )
        );
    }

    [Fact]
    public void Matches_of_a_series_cannot_all_be_at_the_same_time()
    {
        int rival = SimilarClub.Id;
        // the club can pay the bounty, so only the times are wrong
        ChangeWorld(() => World.Bank.Pay(OwnClub, Bounty, MoneyKind.Others, "Test"));
        long firstTime = GetSeriesTimes(Game, rival)[0];
        var sameTimes = Enumerable.Repeat(firstTime, pitches.Count).ToList();

        var request = ApiHelper.SubmitBilateralSeries(rival, "", Bounty, pitches, sameTimes);
        Game.ExpectRefusal(request, "Two matches can't start at the same time.");
    }

    const string SeriesBookmarks = "BilateralSeries";

    /// <summary>Bookmarks a series for the manager, and returns the ID of the bookmark.</summary>
    int AddBookmark(ClubChallenge series)
    {
        // only members can set bookmarks
        BecomeMember();
        return Game.ExpectSuccess(ApiHelper.CreateBookmark(SeriesBookmarks, series.Id)).BookmarkId;
    }

    [Fact]
    public void Series_can_be_bookmarked_before_it_is_accepted()
    {
        var series = RequestSeries(SimilarClub);

        int bookmark = AddBookmark(series);

        Assert.Equal(bookmark, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Single().BookmarkId);
    }

    [Fact]
    public void Bookmark_of_a_series_shows_its_name_and_both_clubs()
    {
        var rival = SimilarClub;
        var series = RequestSeries(rival);
        AcceptOnlyRequest(rival);

        AddBookmark(series);

        var bookmark = Game.Send(ApiHelper.GetBookmarks(SeriesBookmarks)).Bookmarks.Single();
        Assert.Equal(SeriesName, bookmark.Name);
        Assert.Equal($"{OwnClub.Name} v {rival.Name}", bookmark.MoreDetails);
    }

    [Fact]
    public void Bookmark_of_a_series_disappears_after_its_last_match()
    {
        var rival = SimilarClub;
        var series = RequestSeries(rival);
        AddBookmark(series);
        AcceptOnlyRequest(rival);
        Assert.Single(Game.Send(ApiHelper.GetBookmarks(SeriesBookmarks)).Bookmarks);

        AdvanceToEndOf(MatchesAgainst(rival, SeriesMatches.Kind)[^1]);

        Assert.Null(World.ClubChallenges.Find(series.Id));
        Assert.Empty(Game.Send(ApiHelper.GetBookmarks(SeriesBookmarks)).Bookmarks);
    }

    /// <summary>The standing is the number of matches that each club has won.</summary>
    [Fact]
    public void Summary_of_a_series_match_shows_the_standing_and_leads_to_the_next_match()
    {
        var rival = SimilarClub;
        var matches = ArrangeSeries(rival);
        var (firstMatch, nextMatch) = (matches[0], matches[1]);
        WeakenPlayersOf(rival); // so that the manager's club wins

        AdvanceToEndOf(firstMatch);

        var summary = Game.Send(ApiHelper.GetMatchSummary(firstMatch.Id)).Consequences;
        Assert.Equal("Series, match 1 of 5", summary.Title);
        Assert.StartsWith("We lead 1–0. ", summary.NextText);
        Assert.Equal(nextMatch.Id, summary.PageArguments.IntValues.Single().Value);
    }

    /// <summary>The standing is the number of matches that each club has won, with the own club first.</summary>
    [Fact]
    public void News_of_a_series_match_ends_with_the_standing()
    {
        var rival = SimilarClub;
        var firstMatch = ArrangeSeries(rival)[0];
        WeakenPlayersOf(OwnClub); // so that the rival wins

        AdvanceToEndOf(firstMatch);

        var news = World.Notices.NoticesOf(Manager).Single(notice => notice.PageId == firstMatch.Id);
        Assert.EndsWith("· Series, 0–1", news.Message);
    }

    /// <summary>Ends a series with a result for the manager's club. The remaining matches are ties.</summary>
    void EndSeries(Club rival, int wins, int defeats)
    {
        var winners = Enumerable
            .Repeat(OwnClub.Id, wins)
            .Concat(Enumerable.Repeat(rival.Id, defeats))
            .Concat(Enumerable.Repeat(Match.NoTeam, pitches.Count - wins - defeats));
        ChangeWorld(() =>
        {
            foreach (var (match, winner) in MatchesAgainst(rival, SeriesMatches.Kind).Zip(winners))
            {
                World.Matches.Edit(match).Status = MatchStatus.Ended;
                match.WinnerId = winner;
                World.Challenges.RecordResult(match);
            }
        });
    }

    /// <summary>
    /// Both clubs pay the bounty of 50K before the series. Its winner then gets 100K, which is the sum in the news.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 2 * Bounty, "and get 100K.")]
    [InlineData(2, 3, 0, "which costs us 50K.")]
    [InlineData(2, 2, Bounty, "2–2.")]
    public void Winner_of_a_series_gets_both_bounties(int wins, int defeats, int income, string endOfNews)
    {
        var rival = SimilarClub;
        ArrangeSeries(rival);
        Assert.Equal(MoneyBefore - Bounty, OwnClub.Money);

        EndSeries(rival, wins, defeats);

        Assert.Equal(MoneyBefore - Bounty + income, OwnClub.Money);
        var news = World.Notices.NoticesOf(Manager).Single(notice => notice.Message.StartsWith($"{SeriesName}: "));
        Assert.EndsWith(endOfNews, news.Message);
    }

    /// <summary>The notice may be lost among those about league matches.</summary>
    [Fact]
    public void Result_of_a_series_is_shown_in_a_popup_that_marks_the_notice_as_read()
    {
        var rival = SimilarClub;
        ArrangeSeries(rival);

        EndSeries(rival, wins: 5, defeats: 0);

        var popup = Game.Send(ApiHelper.GetPopups()).PopupList.Single(popup => popup.Type == PopupKind.SeriesEnd);
        var notice = World.Notices.NoticesOf(Manager).Single(notice => notice.Message == popup.Message);
        Assert.False(notice.IsRead);

        Game.Send(ApiHelper.MarkPopupSeen(popup.Id));
        Assert.True(notice.IsRead);
    }

    /// <summary>Bob signs up, and asks Ann for a series.</summary>
    /// <returns>The times of its matches.</returns>
    List<long> ReceiveSeriesRequestFromBob(int bounty)
    {
        var bobsGame = SignUp("Bob Ray", "York Rams");
        bobsGame.JoinLeague();
        var times = GetSeriesTimes(bobsGame, Ann.ClubId);
        bobsGame.ExpectSuccess(ApiHelper.SubmitBilateralSeries(Ann.ClubId, SeriesName, bounty, pitches, times));
        return times;
    }

    [Fact]
    public void Request_for_a_series_shows_its_details()
    {
        const int SmallBounty = 10_000; // a new club has little money

        var times = ReceiveSeriesRequestFromBob(SmallBounty);

        var request = Game.Send(ApiHelper.GetPendingRequests()).SeriesRequests.Single();
        Assert.Equal("York Rams", request.Challenger.Name);
        Assert.Equal(SmallBounty, request.Bounty);
        Assert.Equal(times, request.Matches.ConvertAll(match => match.StartTime));
    }

    [Fact]
    public void Home_page_names_the_club_that_has_asked_for_both_a_match_and_a_series()
    {
        var rival = SimilarClub;
        var match = new PlannedMatch { HostId = rival.Id, PitchId = Pitches.Flat };
        ChangeWorld(() =>
        {
            AskUs(Friendlies.Kind, match);
            AskUs(SeriesMatches.Kind, match, match);
        });

        Assert.Contains(Game.GetDashboard().Tasks, task => task.Title == $"{rival.Name} want to play us");

        void AskUs(string kind, params List<PlannedMatch> matches) =>
            World.Challenges.SendRequest(
                new()
                {
                    Kind = kind,
                    ChallengerId = rival.Id,
                    ChallengedId = OwnClub.Id,
                    Matches = matches,
                }
            );
    }

    [Fact]
    public void Received_request_for_a_series_has_no_bookmark_yet()
    {
        const int NoBookmark = -1;

        ReceiveSeriesRequestFromBob(bounty: 0);

        Assert.Equal(NoBookmark, Game.Send(ApiHelper.GetPendingRequests()).SeriesRequests.Single().BookmarkId);
    }

    List<long> GetStartsOfRounds(Cup tournament) =>
        [.. Enumerable.Range(0, 3).Select(round => World.CupRounds.StartOf(tournament, round))];

    /// <summary>The times of a tournament's rounds are known before its matches are.</summary>
    [Fact]
    public void Series_avoids_the_rounds_of_a_tournament_before_it_is_drawn()
    {
        var table = World.Pyramid.LeaguesOf(division: 1)[0].Table;
        var challenger = World.Clubs[table[0].ClubId];
        var rival = World.Clubs[table[1].ClubId];
        var tournament = World.Cups.First(cup => cup is { Kind: Tournaments.Kind, IsOpen: true });
        var startsOfRounds = GetStartsOfRounds(tournament);
        Assert.NotEmpty(startsOfRounds.Intersect(GetFreeTimes()));

        ChangeWorld(() => World.CupRounds.Enter(tournament, challenger));

        Assert.Empty(startsOfRounds.Intersect(GetFreeTimes()));

        List<long> GetFreeTimes() => World.FreeTimeSlots.Find(challenger, rival, count: 10);
    }

    /// <summary>All matches of a series have the same chat.</summary>
    [Fact]
    public void Chat_of_a_series_is_kept_when_its_first_match_is_deleted()
    {
        var matches = ArrangeSeries(SimilarClub);
        int chat = Chats.BoxOf(matches[0]);
        Game.ExpectSuccess(ApiHelper.SendChatMessage(chat, "Good luck!", 0, tags: "", messageId: ""));
        World.Matches.Edit(matches[0]).Status = MatchStatus.Ended;

        ChangeWorld(() => World.ClubMatches.RemoveBefore(World.Calendar.Season + 1));

        Assert.Null(World.Matches.Find(matches[0].Id));
        Assert.Contains(World.ChatMessagesIn[chat], message => message.Text == "Good luck!");
    }

    /// <summary>The server's operator can silence managers, who then can't write anything that others read.</summary>
    [Fact]
    public void Silenced_manager_can_request_a_series_only_under_the_proposed_name()
    {
        var rival = SimilarClub;
        string proposedName = $"{OwnClub.Name} v {rival.Name}";
        ChangeWorld(() => World.Managers.Edit(Manager).SilentUntil = long.MaxValue);

        var refused = RequestSeriesWithoutBounty(rival, SeriesName);
        var accepted = RequestSeriesWithoutBounty(rival, proposedName);

        Assert.StartsWith("Whoever runs this server has silenced you", refused.Message);
        Assert.Equal(ResponseStatus.Success, accepted.Status);
    }

    [Fact]
    public void Second_series_against_the_same_club_is_refused_while_the_first_is_requested()
    {
        const string HasRequest = "already have an open request";
        var rival = SimilarClub;
        Assert.Equal(ResponseStatus.Success, RequestSeriesWithoutBounty(rival, SeriesName).Status);

        // the page says so at once, and the server also refuses a request from a page that was opened earlier
        Assert.Contains(HasRequest, Game.Send(ApiHelper.GetBilateralSeriesOptions(rival.Id)).Message);
        Assert.Contains(HasRequest, RequestSeriesWithoutBounty(rival, SeriesName).Message);
    }

    ApiResponse RequestSeriesWithoutBounty(Club rival, string name)
    {
        var times = World.FreeTimeSlots.Find(OwnClub, rival, pitches.Count).ConvertAll(World.Clock.UnixOf);
        return Game.Send(ApiHelper.SubmitBilateralSeries(rival.Id, name, 0, pitches, times));
    }
}
