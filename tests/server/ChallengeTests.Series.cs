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

    static List<long> GetSeriesTimes(GameClient game, int rival) =>
        [.. game.Send(ApiHelper.GetBilateralSeriesOptions(rival)).TimeSlots.Take(pitches.Count)];

    /// <summary>Requests a series with a bounty at the first possible times.</summary>
    ClubChallenge RequestSeries(Club rival)
    {
        ChangeWorld(() =>
        {
            World.Bank.Pay(OwnClub, MoneyBefore - OwnClub.Money, MoneyKind.Others, "Test");
            World.Bank.Pay(rival, 900_000, MoneyKind.Others, "Test");
        });
        var times = GetSeriesTimes(Game, rival.Id);
        Game.ExpectSuccess(ApiHelper.SubmitBilateralSeries(rival.Id, SeriesName, Bounty, pitches, times));
        return World.SentChallengesOf(OwnClub.Id).Single();
    }

    /// <summary>Arranges a series, and returns its matches.</summary>
    List<ClubMatch> ArrangeSeries(Club rival)
    {
        int request = RequestSeries(rival).Id;
        ChangeWorld(() => World.Challenges.Accept(rival, request));
        return MatchesAgainst(rival, SeriesMatches.Kind);
    }

    void AdvanceToEndOf(ClubMatch match)
    {
        while (match.Status != MatchStatus.Ended)
            TestServer.Advance(TimeSpan.FromMinutes(5));
    }

    [Fact]
    public void Series_is_played_on_the_chosen_pitches_and_at_the_chosen_times()
    {
        var rival = SimilarClub;
        var times = GetSeriesTimes(Game, rival.Id);

        var matches = ArrangeSeries(rival);

        Assert.Equal(MoneyBefore - Bounty, OwnClub.Money);
        Assert.Equal(pitches, matches.ConvertAll(match => match.PitchId));
        Assert.Equal(times, matches.ConvertAll(match => World.Clock.UnixOf(match.StartsAt)));
        Assert.Equal("Series, match 4 of 5", MatchCards.Create(matches[3], World).Title);
        // the club's other matches don't overlap with the series
        Assert.All(matches, match =>
            Assert.DoesNotContain(World.MatchesOf(OwnClub.Id), other =>
                other != match && Math.Abs(other.StartsAt - match.StartsAt) < ClubLeague.MatchLength
            )
        );
    }

    [Fact]
    public void Matches_of_a_series_cannot_all_be_at_the_same_time()
    {
        int rival = SimilarClub.Id;
        ChangeWorld(() => World.Bank.Pay(OwnClub, MoneyBefore, MoneyKind.Others, "Test"));
        var sameTime = Enumerable.Repeat(GetSeriesTimes(Game, rival)[0], pitches.Count);
        Game.ExpectRefusal(ApiHelper.SubmitBilateralSeries(rival, "", Bounty, pitches, [.. sameTime]));
    }

    [Fact]
    public void Bookmark_of_a_series_lasts_from_the_request_to_the_last_match()
    {
        const string Kind = "BilateralSeries";
        var rival = SimilarClub;
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        var series = RequestSeries(rival);

        int bookmark = Game.Send(ApiHelper.CreateBookmark(Kind, series.Id)).BookmarkId;

        var request = Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Single();
        Assert.Equal(bookmark, request.BookmarkId);
        ChangeWorld(() => World.Challenges.Accept(rival, series.Id));
        var listed = Game.Send(ApiHelper.GetBookmarks(Kind)).Bookmarks.Single();
        Assert.Equal(SeriesName, listed.Name);
        Assert.Equal($"{OwnClub.Name} v {rival.Name}", listed.MoreDetails);

        AdvanceToEndOf(MatchesAgainst(rival, SeriesMatches.Kind)[^1]);
        Assert.Null(World.ClubChallenges.Find(series.Id));
        Assert.Empty(Game.Send(ApiHelper.GetBookmarks(Kind)).Bookmarks);
    }

    [Fact]
    public void Summary_of_a_series_match_shows_the_standing_and_leads_to_the_next_match()
    {
        var rival = SimilarClub;
        var matches = ArrangeSeries(rival);

        AdvanceToEndOf(matches[0]);

        var summary = Game.Send(ApiHelper.GetMatchSummary(matches[0].Id)).Consequences;
        Assert.Equal("Series, match 1 of 5", summary.Title);
        Assert.Equal(matches[1].Id, summary.PageArguments.IntValues.Single().Value);
        int winner = matches[0].WinnerId;
        string standing =
            winner == OwnClub.Id ? "We lead 1–0. "
            : winner == rival.Id ? "They lead 1–0. "
            : "Level at 0–0. ";
        Assert.StartsWith(standing, summary.NextText);
    }

    [Fact]
    public void Winner_of_a_series_gets_both_bounties()
    {
        var rival = SimilarClub;
        var matches = ArrangeSeries(rival);

        AdvanceToEndOf(matches[^1]);

        int wins = matches.Count(match => match.WinnerId == OwnClub.Id);
        int defeats = matches.Count(match => match.WinnerId == rival.Id);
        var (received, consequence) = wins.CompareTo(defeats) switch
        {
            > 0 => (2 * Bounty, ", which earns us 100K."),
            < 0 => (0, ", which costs us 50K."),
            _ => (Bounty, ""),
        };
        long paid = World
            .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
            .Where(payment => payment.Category == MoneyKind.Others)
            .Where(payment => payment.Description.Contains("against " + rival.Name))
            .Sum(payment => payment.Amount);
        Assert.Equal(received, paid);
        var notices = World.Notices.NoticesOf(Manager);
        var newsOfLastMatch = notices.Single(notice => notice.PageId == matches[^1].Id);
        Assert.EndsWith($"· Series, {wins}–{defeats}", newsOfLastMatch.Message);
        var newsOfSeries = notices.Single(notice => notice.Message.StartsWith($"{SeriesName}: "));
        Assert.EndsWith(consequence, newsOfSeries.Message);

        // the result is shown in a popup too, because the notice may be lost among those about league matches
        var popup = Game.Send(ApiHelper.GetPopups()).PopupList.Single(popup => popup.Type == PopupKind.SeriesEnd);
        Assert.Equal(newsOfSeries.Message, popup.Message);
        Game.Send(ApiHelper.MarkPopupSeen(popup.Id));
        Assert.True(newsOfSeries.IsRead);
    }

    [Fact]
    public void Request_for_a_series_shows_the_challenger_the_bounty_and_the_times()
    {
        const int SmallBounty = 10_000;
        int own = OwnClub.Id;
        var bobsGame = SignUp("Bob Ray", "York Rams");
        bobsGame.JoinLeague();
        var times = GetSeriesTimes(bobsGame, own);

        bobsGame.ExpectSuccess(ApiHelper.SubmitBilateralSeries(own, SeriesName, SmallBounty, pitches, times));

        var request = Game.Send(ApiHelper.GetPendingRequests()).SeriesRequests.Single();
        Assert.Equal("York Rams", request.Challenger.Name);
        Assert.Equal(SmallBounty, request.Bounty);
        Assert.Equal(-1, request.BookmarkId);
        Assert.Equal(times, request.Matches.ConvertAll(match => match.StartTime));
    }

    [Fact]
    public void Series_avoids_the_rounds_of_a_tournament_before_it_is_drawn()
    {
        var league = World.Leagues.First(league => league.Level != 1);
        var clubs = World.Clubs.Where(club => club.LeagueId == league.Id).ToList();
        var tournament = World.Cups.First(cup => cup is { Kind: Tournaments.Kind, IsOpen: true });
        var rounds = Enumerable.Range(0, 3).Select(round => World.CupRounds.StartOf(tournament, round)).ToList();
        Assert.NotEmpty(rounds.Intersect(GetFreeTimes()));

        ChangeWorld(() => World.CupRounds.Enter(tournament, clubs[0]));

        Assert.Empty(rounds.Intersect(GetFreeTimes()));

        List<long> GetFreeTimes() => World.FreeTimeSlots.Find(clubs[0], clubs[1], 10);
    }

    [Fact]
    public void Silenced_manager_can_request_a_series_only_under_the_proposed_name()
    {
        const string HasRequest = "already have an open request";
        var rival = SimilarClub;
        string proposedName = $"{OwnClub.Name} v {rival.Name}";
        ChangeWorld(() => World.Managers.Edit(Manager).SilentUntil = long.MaxValue);
        var times = GetSeriesTimes(Game, rival.Id);

        Assert.StartsWith("Whoever runs this server has silenced you", Request(SeriesName).Message);
        Assert.Equal(ResponseStatus.Success, Request(proposedName).Status);

        Assert.Contains(HasRequest, Game.Send(ApiHelper.GetBilateralSeriesOptions(rival.Id)).Message);
        // the server also refuses a second request from a page that was opened before the first one was sent
        Assert.Contains(HasRequest, Request(proposedName).Message);

        ApiResponse Request(string name) =>
            Game.Send(ApiHelper.SubmitBilateralSeries(rival.Id, name, 0, [1, 1, 1, 1, 1], times));
    }
}
