namespace Vantrel.Server.Tests;

/// <summary>Tests series of five matches that two clubs play for one bounty.</summary>
public sealed partial class ChallengeTests
{
    [Fact]
    public void A_series_is_five_matches_with_one_bounty()
    {
        var club = OwnClub;
        var rival = SimilarClub;
        World.Bank.Pay(club, 200_000 - club.Money, MoneyKind.Others, "Test");
        World.Bank.Pay(rival, 900_000, MoneyKind.Others, "Test");
        World.Commit();
        var offer = Game.Send(ApiHelper.GetBilateralSeriesOptions(rival.Id));
        var times = offer.TimeSlots.Take(5).ToList();
        Assert.Equal(
            ResponseStatus.Error,
            Game.Send(
                ApiHelper.SubmitBilateralSeries(
                    rival.Id,
                    "",
                    50_000,
                    [1, 2, 3, 4, 1],
                    [.. Enumerable.Repeat(times[0], 5)]
                )
            ).Status
        );
        Assert.Equal(
            ResponseStatus.Success,
            Game.Send(ApiHelper.SubmitBilateralSeries(rival.Id, "Roses", 50_000, [1, 2, 3, 4, 1], times)).Status
        );

        var series = World.SentChallengesOf(club.Id).Single();
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        World.Commit();
        int bookmark = Game.Send(ApiHelper.CreateBookmark("BilateralSeries", series.Id)).BookmarkId;
        Assert.Equal(bookmark, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Single().BookmarkId);

        World.Challenges.Accept(rival, series.Id);
        World.Commit();
        Assert.Equal(150_000, club.Money);
        var kept = Game.Send(ApiHelper.GetBookmarks("BilateralSeries")).Bookmarks.Single();
        Assert.Equal(("Roses", $"{club.Name} v {rival.Name}"), (kept.Name, kept.MoreDetails));
        var matches = MatchesAgainst(rival, SeriesMatches.Kind);
        Assert.Equal([1, 2, 3, 4, 1], matches.ConvertAll(match => match.PitchId));
        Assert.Equal(times, matches.ConvertAll(match => World.Clock.UnixOf(match.StartsAt)));

        Assert.Equal("Series, match 4 of 5", MatchCards.Create(matches[3], World).Title);

        // the club's other matches don't overlap with the series
        Assert.All(matches, match =>
            Assert.DoesNotContain(World.MatchesOf(club.Id), other =>
                other != match && Math.Abs(other.StartsAt - match.StartsAt) < ClubLeague.MatchLength
            )
        );
        while (matches[0].Status != MatchStatus.Ended)
            TestServer.Advance(TimeSpan.FromMinutes(5));
        var summary = Game.Send(ApiHelper.GetMatchSummary(matches[0].Id)).Consequences;
        int winner = matches[0].WinnerId;
        Assert.StartsWith(
            winner == club.Id ? "We lead 1–0. "
                : winner == rival.Id ? "They lead 1–0. "
                : "Level at 0–0. ",
            summary.NextText
        );
        Assert.Equal(
            ("Series, match 1 of 5", matches[1].Id),
            (summary.Title, summary.PageArguments.IntValues.Single().Value)
        );
        while (matches.Exists(match => match.Status != MatchStatus.Ended))
            TestServer.Advance(TimeSpan.FromMinutes(5));
        int lead = matches
            .Count(match => match.WinnerId == club.Id)
            .CompareTo(matches.Count(match => match.WinnerId == rival.Id));
        string standing =
            $"{matches.Count(match => match.WinnerId == club.Id)}–{matches.Count(match => match.WinnerId == rival.Id)}";
        Assert.EndsWith(
            $"· Series, {standing}",
            World.Notices.Of(Manager).Single(notice => notice.PageId == matches[^1].Id).Message
        );
        Assert.Equal(
            (1 + lead) * 50_000,
            World
                .Bank.PaymentsOf(club, PaymentCurrency.Money)
                .Where(payment =>
                    payment.Description.Contains("against " + rival.Name) && payment.Category == MoneyKind.Others
                )
                .Sum(payment => payment.Amount)
        );
        Assert.EndsWith(
            lead switch
            {
                < 0 => ", which costs us 50K.",
                > 0 => ", which earns us 100K.",
                _ => "",
            },
            World.Notices.Of(Manager).Single(notice => notice.Message.StartsWith("Roses: ")).Message
        );
        // the result is shown in a popup too, because the notice may be lost among those about league matches
        var seriesPopup = Game.Send(ApiHelper.GetPopups()).PopupList.Single(popup => popup.Type == PopupKind.SeriesEnd);
        Assert.StartsWith("Roses: ", seriesPopup.Message);
        Game.Send(ApiHelper.MarkPopupSeen(seriesPopup.Id));
        Assert.True(World.Notices.Of(Manager).Single(notice => notice.Message == seriesPopup.Message).IsRead);
        Assert.Null(World.ClubChallenges.Find(series.Id));
        Assert.Empty(Game.Send(ApiHelper.GetBookmarks("BilateralSeries")).Bookmarks);
    }

    [Fact]
    public void Request_for_a_series_shows_the_challenger_the_bounty_and_the_times()
    {
        int own = OwnClub.Id;
        var bob = SignUp();
        bob.JoinLeague();
        var times = bob.Send(ApiHelper.GetBilateralSeriesOptions(own)).TimeSlots.Take(5).ToList();
        Assert.Equal(
            "SUCCESS",
            bob.Send(ApiHelper.SubmitBilateralSeries(own, "Roses", 10_000, [1, 2, 3, 4, 1], times)).Status
        );

        var request = Game.Send(ApiHelper.GetPendingRequests()).SeriesRequests.Single();
        Assert.Equal(("York Rams", 10_000, -1), (request.Challenger.Name, request.Bounty, request.BookmarkId));
        Assert.Equal(times, request.Matches.ConvertAll(match => match.StartTime));
    }

    [Fact]
    public void Series_avoids_the_rounds_of_a_tournament_before_it_is_drawn()
    {
        var league = World.Leagues.First(league => league.Level != 1);
        var clubs = World.Clubs.Where(club => club.LeagueId == league.Id).ToList();
        var cup = World.Cups.First(cup => cup is { Kind: Tournaments.Kind, IsOpen: true });
        Assert.NotEmpty(Rounds().Intersect(Free()));
        ChangeWorld(() => World.CupRounds.Enter(cup, clubs[0]));
        Assert.Empty(Rounds().Intersect(Free()));

        IEnumerable<long> Rounds() => Enumerable.Range(0, 3).Select(round => World.CupRounds.StartOf(cup, round));
        List<long> Free() => World.FreeTimeSlots.Of(clubs[0], clubs[1], 10);
    }

    [Fact]
    public void Silenced_manager_can_request_a_series_only_under_the_proposed_name()
    {
        var rival = SimilarClub;
        ChangeWorld(() => World.Managers.Edit(Manager).SilentUntil = long.MaxValue);
        var times = Game.Send(ApiHelper.GetBilateralSeriesOptions(rival.Id)).TimeSlots.Take(5).ToList();
        Assert.StartsWith("Whoever runs this server has silenced you", Series("Roses").Message);
        Assert.Equal(ResponseStatus.Success, Series($"{OwnClub.Name} v {rival.Name}").Status);
        Assert.Contains(
            "already have an open request",
            Game.Send(ApiHelper.GetBilateralSeriesOptions(rival.Id)).Message
        );
        // the server also refuses a second request from a page that was opened before the first one was sent
        Assert.Contains("already have an open request", Series($"{OwnClub.Name} v {rival.Name}").Message);

        ApiResponse Series(string name) =>
            Game.Send(ApiHelper.SubmitBilateralSeries(rival.Id, name, 0, [1, 1, 1, 1, 1], times));
    }
}
