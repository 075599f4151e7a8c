using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MatchPageTests
{
    [Fact]
    public void A_kit_expires_before_the_managers_eyes()
    {
        var summary = Json.CreateFromJson<MatchSummaryData>(SampleSummary.League.EncodeToJson());
        summary.TimeLeftToRedeemChest = 2;
        var play = new Play(new RealPage(new ToMatchSummary(504), (ApiHelper.MatchSummaryData(504), summary)));
        play.See("Still yours for");
        play.See("Kit Expired!");
        play.DontSee("Open");
    }

    [Theory]
    [InlineData(true, "Kit Claimed!")]
    [InlineData(false, "Kit Expired!")]
    public void News_of_a_league_win_tells_why_there_is_no_kit_to_open(bool isClaimed, string told)
    {
        var news = SampleLeague.Result;
        (news.LeagueMatchResultData.CanRedeemChest, news.LeagueMatchResultData.HasRedeemedChestAlready) = (false, isClaimed);
        var play = new Play(new RealPage(new ToUniversalPopups(),
            (ApiHelper.GetUniversalPopupDetails(), new UniversalPopupData { PopupList = [news] }), (ApiHelper.MarkUniversalPopupIdSeen(0), new()))
        {
            Manager = SampleLeague.Manager,
        });
        play.See(told);
        play.DontSee("Open");
    }

    [Fact]
    public void Whoever_looks_at_a_revenge_match_comes_back_to_the_result()
    {
        var news = SampleLeague.Defeat;
        int lost = news.LeagueMatchResultData.Match.Id;
        var play = new Play(new RealPage(new ToUniversalPopups(),
            (ApiHelper.GetUniversalPopupDetails(), new UniversalPopupData { PopupList = [news] }), (ApiHelper.MarkUniversalPopupIdSeen(0), new()),
            (ApiHelper.RevengeMatchData(lost), SampleChallenges.Offer))
        {
            Manager = SampleLeague.Manager,
        });
        play.Tap("Take revenge", wanted: "Pitch");
        play.Press(Key.Escape);
        play.Until(() => play.Screen.FindDeep<RevengeView>() == null);
        play.See("The match");
    }

    [Fact]
    public void Whoever_cheers_for_a_side_is_counted()
    {
        var play = new Play(SampleLeagueMatch.Cheered());
        play.See("Cheers");
        play.Tap(play.Screen.FindDeep<CheerPanel>()!.HomeButton);
        play.See("Are you sure you want to cheer for Millbrook Flames?");
        play.Tap("Yes");
        play.See("You cheer for Millbrook Flames");
        play.See("18");
    }

    [Theory, InlineData(10, true), InlineData(600, false)]
    public void Nothing_comes_over_a_match_that_is_about_to_begin(int seconds, bool isAboutToBegin)
    {
        Match match = new() { Id = 504, Status = "FUTURE", TimeLeft = seconds };
        var page = new RealPage(new ToMatch(504), (ApiHelper.MatchView(504), new MatchViewPage { Match = match }));
        new Play(page).See("If they win the toss");
        Assert.Equal(isAboutToBegin, page.Game.Attention == Attention.All);
    }

    /// <summary>It would seem to begin for ever.</summary>
    [Theory, InlineData(1, "Bath Owls", "York Rams"), InlineData(2, "York Rams", "Bath Owls")]
    public void A_match_to_which_one_side_has_not_come_says_who_has_won_it(int winner, string gone, string other)
    {
        Match match = new() { Id = 504, Status = "MATCH_FORFEITED", HomeTeamId = 1, HomeTeamName = "York Rams", AwayTeamId = 2, AwayTeamName = "Bath Owls" };
        match.WinnerTeamId = winner;
        new Play(new RealPage(new ToMatch(504), (ApiHelper.MatchView(504), new MatchViewPage { Match = match })))
            .See($"{gone} has forfeited the match. {other} is declared as the winner.");
    }

    /// <summary>Matches of the great cups are over as soon as they begin.</summary>
    [Fact]
    public void Who_has_waited_for_a_match_sees_it_before_he_reads_the_result()
    {
        var answers = new SampleBroadcast(ball: 20, seed: 5) { IsOver = true }.Answers;
        int asked = 0;
        var shows = answers[0].Give;
        answers[0] = answers[0] with { Give = address => asked++ switch { 0 => At("FUTURE"), 1 => At(MatchStatus.Ended), _ => shows(address) } };
        var page = new RealPage(new ToMatch(504), answers);
        var play = new Play(page);
        play.See("If they win the toss");
        page.Game.Server.Hear(Rooms.OfMatch(504), new());
        play.Until(() => play.Screen.FindDeep<LiveMatchView>() != null);

        static MatchViewPage At(string status) => new() { Match = new() { Id = 504, Status = status, TimeLeft = 1 } };
    }

    [Fact]
    public void Whoever_is_busy_when_his_match_begins_does_not_ask_for_it_at_each_ball()
    {
        int asked = 0;
        var page = new RealPage(new ToMatch(504), new CannedAnswer(ApiHelper.MatchView(504).Path, _ => new MatchViewPage
        {
            Match = new() { Id = 504, Status = asked++ == 0 ? "FUTURE" : MatchStatus.Live, HasMatchStarted = asked > 1, TimeLeft = 1 },
        }));
        var play = new Play(page);
        play.See("If they win the toss");
        page.Game.Dialogs.Tell("Busy", "He reads this.");
        for (int ball = 0; ball < 10; ball++)
        {
            page.Game.Server.Hear(Rooms.OfMatch(504), new());
            play.Wait(1);
        }
        Assert.InRange(asked, 2, 4);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_watched_match_goes_on_after_the_server_has_failed_to_tell_of_it(bool again)
    {
        const int First = 1, Last = 2;
        var answers = new SampleBroadcast(ball: 20, seed: 5) { IsOver = true }.Answers;
        int asked = 0;
        var tells = answers[^1].Give;
        answers[^1] = answers[^1] with { Give = address => asked++ is >= First and <= Last ? new() { Status = AnswerStatus.Error } : tells(address) };
        var play = new Play(new RealPage(again ? new ToReplay(504) : new ToLiveMatch(504), answers));
        play.Until(() => play.Screen.FindDeep<LiveMatchView>() is { Match.SecondInnings.TotalBalls: > 20 });
    }

    [Theory]
    [InlineData(5, "You lose"), InlineData(4, "You win!"), InlineData(9, "It's over!")]
    public void Whoever_watches_a_match_to_its_end_reads_how_it_went_for_his_own_club(int club, string told)
    {
        var page = new RealPage(new ToLiveMatch(504), new SampleBroadcast(ball: 112, seed: 5) { IsOver = true }.Answers) { Manager = new() { TeamId = club } };
        new Play(page).See(told);
    }

    /// <summary>Whoever was bowled out early was fast, and the others can take their time.</summary>
    [Theory]
    [InlineData(120, true), InlineData(51, false)]
    public void A_chase_is_compared_with_a_side_that_has_batted_all_its_overs(int balls, bool compares)
    {
        var board = new Scoreboard();
        board.Show(new()
        {
            TotalOvers = 20, MaxNumberOfWickets = 10, FirstInnings = new() { Started = true, TotalRuns = 60, TotalBalls = balls },
            SecondInnings = new() { Started = true, TotalRuns = 40, TotalBalls = 47 },
        });
        Assert.Equal(compares, board.FindDeep<Label>(label => label.Text == "40 ahead")!.Active);
    }

    /// <summary>What is still to do lies below all that the match has brought, and a hand over something else would lead astray.</summary>
    [Fact]
    public void A_hand_leads_on_to_the_rest_of_the_preparation_once_it_is_in_sight()
    {
        var summary = Json.CreateFromJson<MatchSummaryData>(SampleSummary.Lost.EncodeToJson());
        foreach (var task in summary.PreparationBarData.ToolTipList) task.Value = task.Name == "PLAY TWO 5-OVER MATCHES" ? 1 : 0;
        var play = new Play(new RealPage(new ToMatchSummary(504), (ApiHelper.MatchSummaryData(504), summary)));
        play.See("Defeat");
        play.Wait(3);
        Assert.Null(Target());
        play.ScrollTo("TRAIN PLAYERS");
        play.Until(() => Target() == "TRAIN PLAYERS");
        // nothing of the longest task is cut off
        play.See("MATCHES");

        string? Target() => play.Screen.FindDeep<HandPointer>(hand => hand.Points)?.Target.Name;
    }

    [Fact]
    public void Only_who_plays_at_the_moment_is_marked_on_the_cards()
    {
        var match = SampleLeagueMatch.New();
        Assert.Contains(SampleLeagueMatch.Play(match, seed: 5), _ => match.SecondInnings.TotalBalls == 20);
        Assert.Equal((0, 3), (Marked(match.FirstInnings), Marked(match.SecondInnings)));

        int Marked(MatchInning innings) => new Scorecard(match, innings).All().OfType<ListRow>().Count(row => row.Mark == Palette.Lime);
    }

    [Fact]
    public void Batsmen_stand_on_the_card_as_they_came_in()
    {
        string[] names = ["Ann Ray", "Bob Lee", "Cy Fox"];
        MatchBattingRecord[] came =
            [.. names.Select((name, i) => new MatchBattingRecord { PlayerId = i + 1, PlayerName = name, BattingPosition = i + 1, YetToBat = false })];
        var innings = new MatchInning { Started = true, BattingScoreCard = [came[2], came[0], came[1]] };
        var read = new Scorecard(new(), innings).All().OfType<Label>().Select(label => label.Text).Where(names.Contains);
        Assert.Equal(names, read);
    }

    /// <summary>What is said between the overs, at the toss and at the end belongs to the story too.</summary>
    [Fact]
    public void All_that_was_said_of_a_match_can_be_read()
    {
        var match = SampleLeagueMatch.Played(5);
        string[] said = [.. match.Events.Select(step => Commentary.Of(match, step)).Where(text => text != "")];
        var book = new OverByOver(match);
        foreach (var over in book.Children.OfType<Touchable>()) over.Pressed!();
        string[] read = [.. book.All().OfType<Paragraph>().Select(line => line.Text)];
        Assert.Equal(said.Order(), read.Order());
    }
}
