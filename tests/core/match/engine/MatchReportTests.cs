/*
 * Plays matches from a seed and reads their reports back from the enciphered form. A MatchReport
 * gives its content in three ways: a result, two enciphered lists of batting and bowling figures,
 * and a summary for one team. The first test deciphers all of this and compares it with the match
 * and with itself. The others check what comes back when the text can't be read, and how quest
 * points are counted. The tests share one cipher, and Played supplies finished matches.
 */
namespace Vantrel.Core.Tests;

public class MatchReportTests
{
    static readonly ApiHelper.Encryption cipher = new(ApiHelper.Encryption.DefaultKey, ApiHelper.Encryption.DefaultIV);

    static Match Played(ulong seed)
    {
        var match = MatchFixture.Create(101, 102, 101, 102, 103);
        LocalCaptModeServer.setup(match, 5, CaptainFixture.Context(seed)).Play();
        return match;
    }

    [Fact]
    public void The_enciphered_report_deciphers_to_the_figures_of_the_match()
    {
        // Twenty seeds give matches of different course, so the sums below have to hold for more
        // than one kind of result.
        for (ulong seed = 0; seed < 20; seed++)
        {
            var match = Played(seed);
            var report = new MatchReport(match);
            // The result and the lists of figures are enciphered separately, so the comparisons
            // below also show that these messages agree with each other.
            var result = CaptainModeResult.Decipher(report.Result().Encipher(cipher), cipher)!;
            var figures = ReportedFigures.Decipher(
                report.EncryptedBattingPositions(cipher), report.EncryptedBowlingPositions(cipher), cipher)!;

            Assert.Equal(match.winner_team_id, result.winner_id);
            Assert.Equal(match.first_innings.batting_team_id, result.first_batting_team);
            Assert.Equal(match.second_innings.total_balls, result.second_innings_balls_bowled);
            Assert.Equal(result.home_team_total, figures.home_batting.Sum(batsman => batsman.runs_scored));
            Assert.Equal(result.away_team_total, figures.away_batting.Sum(batsman => batsman.runs_scored));
            // The same total is reached from the other side: what the home batsmen scored, the
            // away bowlers must have given away.
            Assert.Equal(result.home_team_total, figures.away_bowling.Sum(bowler => bowler.runs_given));
            Assert.Equal(result.away_team_wickets, figures.home_bowling.Sum(bowler => bowler.wickets_taken));
            Assert.Equal(Enumerable.Range(1, figures.home_batting.Count), figures.home_batting.Select(batsman => batsman.position));
            // Two openers go in, and one more batsman for each wicket. Three wickets make five
            // batsmen; in a team of six, five wickets would make seven, so the number of players
            // is the limit.
            Assert.Equal(Math.Min(result.home_team_wickets + 2, match.max_number_of_players), figures.home_batting.Count);

            var summary = report.Summary(of_home_team: true);
            Assert.Equal((result.home_team_total, result.home_team_wickets), (summary.total, summary.wickets));
            // The first entry must hold the highest figure, so the summary has to put the best
            // players first.
            Assert.Equal(figures.home_batting.Max(batsman => batsman.runs_scored), summary.batsmen[0].runs_scored);
            Assert.Equal(figures.home_bowling.Max(bowler => bowler.wickets_taken), summary.bowlers[0].wickets);
        }
    }

    [Fact]
    public void What_another_key_has_enciphered_is_no_report()
    {
        var stranger = new ApiHelper.Encryption(new string('x', 32), new string('y', 32));
        var report = new MatchReport(Played(1));
        // A wrong key must lead to null and not to an exception or to senseless figures.
        Assert.Null(ReportedFigures.Decipher(
            report.EncryptedBattingPositions(stranger), report.EncryptedBowlingPositions(stranger), cipher));
        // Here the key is right, but what it reveals is no list of figures. That gives null as
        // well.
        Assert.Null(ReportedFigures.Decipher(cipher.encryptString("?"), cipher.encryptString(""), cipher));
    }

    [Fact]
    public void Quests_count_partnerships_and_mixed_pairs()
    {
        var match = Played(2);
        // The quests are about the home team, which may bat first or second depending on the seed.
        var innings = match.first_innings.is_home_team ? match.first_innings : match.second_innings;
        // Replaces the partnerships of the played match. With 20 as the mark, 25 and 20 count and
        // 19 doesn't, so reaching the mark exactly is enough.
        innings.partnership = [new() { total_runs = 25 }, new() { total_runs = 20 }, new() { total_runs = 19 }];
        innings.lr_combo_balls_played = 13;

        var report = new MatchReport(match);
        Assert.Equal(2, report.Result("consistency", points_to_complete: 20).quest_points_earned);
        Assert.Equal(13, report.Result("the_disruptor").quest_points_earned);
        Assert.Equal(0, report.Result("").quest_points_earned);
    }
}
