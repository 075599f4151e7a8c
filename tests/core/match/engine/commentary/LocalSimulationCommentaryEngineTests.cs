/*
 * Checks what the commentary engine says about fours, sixes and wickets, at the end of an over and
 * at the end of an innings. Where the engine picks one of several lines by dice, AllLines asks it
 * many times, and the tests compare the set of different lines with what they expect. The tests
 * for overs and innings get their states from After. The tests share one engine and so its dice,
 * which means that a single line depends on the calls before it; they therefore check whole sets,
 * or only whether there is a line at all.
 */
using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

public class LocalSimulationCommentaryEngineTests
{
    const string Spin = "Off break", Seam = "Right-arm fast";

    static readonly LocalSimulationCommentaryEngine engine = new(new Dice(5));

    // a line may name the places of its side of the field only
    static readonly Regex legSide = new("fine leg|square leg|long leg|midwicket|mid-on|long[- ]on", RegexOptions.IgnoreCase);
    /// <summary>
    /// These match anywhere in a line and in any case, so "cover" also finds "extra cover". A word
    /// used in another sense, such as "point", would count as a place too.
    /// </summary>
    static readonly Regex offSide = new("third ?man|slip|gully|cover|point|mid-off|long-off", RegexOptions.IgnoreCase);

    static MatchBattingRecord Batsman(string style) => new() { batting_style_name = style };

    static MatchBowlingRecord Bowler(string style) => new() { bowling_style_full_name = style };

    /// <summary>
    /// If three lines are equally likely, the chance that 200 calls miss one of them is below 1 in
    /// 10^34, so the set is complete in practice.
    /// </summary>
    static string[] AllLines(Func<string> say) => [.. Enumerable.Range(0, 200).Select(_ => say()).Distinct()];

    [Fact]
    public void Every_kind_of_ball_has_three_sound_lines_of_its_own()
    {
        var all = new List<string>();
        foreach (string bowler in (string[])[Spin, Seam])
        {
            for (int segment = 1; segment <= 6; segment++)
            {
                foreach (string hand in (string[])["RHB", "LHB"])
                {
                    // Segments 1 to 3 are the leg side of a right-hander and the off side of a
                    // left-hander. Segment 5 with "LHB" gives false == false, so it is on the leg
                    // side and places on the off side are forbidden.
                    var wrongSide = segment <= 3 == (hand == "RHB") ? offSide : legSide;
                    Check("FOUR!", wrongSide, () => engine.fourEventCommentary(Batsman(hand), Bowler(bowler), segment, is_lofty: false));
                    Check("FOUR!", wrongSide, () => engine.fourEventCommentary(Batsman(hand), Bowler(bowler), segment, is_lofty: true));
                    Check("SIX!", wrongSide, () => engine.sixEventCommentary(Batsman(hand), Bowler(bowler), segment));
                }
                // The engine isn't told the batsman's hand here, so the sides are those of a
                // right-hander.
                Check("", segment <= 3 ? offSide : legSide, () => engine.wicketEventCommentary(Bowler(bowler), segment, "CAUGHT"));
            }
            foreach (string mode in (string[])["LBW", "BOWLED", "CAUGHT_BEHIND"])
                Check("", null, () => engine.wicketEventCommentary(Bowler(bowler), 0, mode));
        }
        // Three lines for each combination: fours 2 bowlers × 6 segments × 2 hands × 2 heights,
        // sixes the same without heights, catches 2 × 6, and the other dismissals 2 × 3. The sum
        // is reached only if no two kinds share a line.
        Assert.Equal(144 + 72 + 36 + 18, all.Distinct().Count());

        void Check(string start, Regex? wrongSide, Func<string> say)
        {
            var lines = AllLines(say);
            Assert.Equal(3, lines.Length);
            Assert.All(lines, line =>
            {
                Assert.StartsWith(start, line);
                // A line starts with a capital and ends with a punctuation mark, after which one
                // blank is allowed. Braces and angle brackets would be left over from a
                // placeholder or a tag.
                Assert.Matches(@"^[A-Z][^{}<>]+[.!?] ?$", line);
                if (wrongSide != null) Assert.DoesNotMatch(wrongSide, line);
            });
            all.AddRange(lines);
        }
    }

    [Fact]
    public void There_is_nothing_to_say_of_what_nobody_knows()
    {
        // Each call has one value without lines: a segment outside 1 to 6, an unknown bowling
        // style or a run-out. The last call shows that a leg before wicket needs no known style.
        Assert.Equal("", engine.fourEventCommentary(Batsman("RHB"), Bowler(Seam), 0, is_lofty: false));
        Assert.Equal("", engine.sixEventCommentary(Batsman("RHB"), Bowler(Seam), 7));
        Assert.Equal("", engine.sixEventCommentary(Batsman("RHB"), Bowler("Underarm"), 3));
        Assert.Equal("", engine.wicketEventCommentary(Bowler("Underarm"), 3, "CAUGHT"));
        Assert.Equal("", engine.wicketEventCommentary(Bowler(Seam), 3, "RUN_OUT"));
        Assert.NotEqual("", engine.wicketEventCommentary(Bowler("Underarm"), 3, "LBW"));
    }

    /// <summary>
    /// By default, the innings is under way: five overs and six players mean that it ends after
    /// over 5 or with the fifth wicket. A target of -1 stands for a first innings, so a score of 50
    /// doesn't count as having reached it.
    /// </summary>
    static InningsState After(int over, int wickets = 0, int score = 50, int target = -1) => new()
    {
        over_number = over, total_overs = 5, total_wicket_lost = wickets, max_no_of_players_allowed = 6,
        current_innings_total_score = score, target_for_second_innings = target,
    };

    /// <summary>
    /// Up to three wickets are written as words, and from four on as digits. A single run is worded
    /// differently with and without a wicket, and negative runs give no summary.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "Thats a Maiden over!")]
    [InlineData(1, 0, "Just a single from this over")]
    [InlineData(12, 0, "12 Runs off this over")]
    [InlineData(0, 1, "Thats a Wicket Maiden! Sensational stuff!")]
    [InlineData(1, 1, "One Run and a wicket off this over")]
    [InlineData(7, 1, "7 Runs and a wicket off this over")]
    [InlineData(0, 2, "Thats a Two wicket Maiden! Sensational stuff!")]
    [InlineData(1, 2, "One Run and Two wickets off this over")]
    [InlineData(9, 3, "9 Runs and Three wickets off this over")]
    [InlineData(0, 4, "Thats a 4 wicket Maiden! Sensational stuff!")]
    [InlineData(2, 4, "2 Runs and 4 wickets off this over")]
    [InlineData(-1, 0, "")]
    public void An_over_is_summed_up(int runs, int wickets, string summary) =>
        Assert.Equal(summary, LocalSimulationCommentaryEngine.overEndCommentary(After(over: 3), runs, wickets));

    [Fact]
    public void The_last_over_of_an_innings_is_not_summed_up()
    {
        // The three ways to end an innings, one each: all overs bowled, five of six players out,
        // and the target reached exactly.
        foreach (var end in (InningsState[])[After(over: 5), After(over: 3, wickets: 5), After(over: 3, score: 51, target: 51)])
            Assert.Equal("", LocalSimulationCommentaryEngine.overEndCommentary(end, 6, 0));
    }

    [Fact]
    public void The_end_of_an_innings_names_both_sides_and_the_winner()
    {
        // The overs are used up and the side is all out at once. The full overs decide, so the
        // line isn't one about a collapse, as it is below with an over left.
        Assert.Equal(["Reds has managed to  score 50 and it is time for Blues to showcase their batting strength"],
            Lines(After(over: 5, wickets: 5)));
        Assert.Equal(
        [
            "Sensational bowling performance by Blues has put them in the driver’s seat. Let’s see what Reds bowlers can do.",
            "Too many loose shots and Reds are bundled out for 50",
        ], Lines(After(over: 4, wickets: 5)));
        // Reaching the target wins even when the last over is also complete.
        Assert.Equal(
        [
            "Outstanding batting display by Reds has given them a much deserved victory",
            "Reds batsmen have chased down the target and have emerged victorious on the day",
        ], Lines(After(over: 5, score: 51, target: 51)));
        // All out for 50 is one run short of the target of 51, so the bowling side wins.
        Assert.Equal(
        [
            "Blues bowlers stuck to their plan and have defended the target in style",
            "Clinical bowling performance by Blues has ensured another victory for the club",
        ], Lines(After(over: 4, wickets: 5, score: 50, target: 51)));
        Assert.Equal([""], Lines(After(over: 4)));

        // Dice decide the order in which lines turn up, so they are sorted by character code, and
        // the expected lines above have to be in that order too.
        static string[] Lines(InningsState end) =>
            [.. AllLines(() => engine.inningsEndCommentary(end, "Reds", "Blues")).Order(StringComparer.Ordinal)];
    }
}
