/*
 * Plays seeded matches to their end through two captain mode servers, and measures how fast whole
 * matches are simulated. The two server tests work alike: they create a match and a context with
 * seeded dice, set up a server and drive it in rounds, whose number is capped so that a match that
 * keeps going without an end fails the test. Answers to events move the match on in Local, and
 * calls of tick do in Photon. BenchSmoke does without a server: it simulates the same matches
 * again and again, and prints averages instead of comparing them with expected values.
 */
namespace Vantrel.Core.Tests;

public class SmokeTests(Xunit.Abstractions.ITestOutputHelper output)
{
    [Fact]
    public void Local()
    {
        for (ulong seed = 0; seed < 500; seed++)
        {
            var match = MatchFixture.Create(101, 102, 101, 102, 103);
            var context = new MatchContext { Dice = new Dice(seed), Clock = TimeProvider.System };
            var server = LocalCaptModeServer.setup(match, 5, context);
            int steps = 0;
            // Each round first lets the server process the answers queued in the round before,
            // then takes events until none is left and queues an answer without data for each. A
            // round without events ends the loop whether the match is over or stuck, so HasEnded
            // has to be checked afterwards.
            while (true)
            {
                server.processInputs();
                bool any = false;
                while (server.takeEvent() is { } e) { any = true; server.addInput(LocalCaptModeServerInput.createWithoutData(e)); }
                if (!any) break;
                if (++steps > 2000) throw new Exception("waits");
            }
            Assert.True(server.HasEnded);
            if (seed < 3)
            {
                output.WriteLine(string.Join(" ", match.events.Select(e => e.event_type + (e.event_type == "runs" ? e.runs : ""))));
                output.WriteLine(match.result_message + " " + match.first_innings.total_runs + "/" + match.first_innings.total_wickets+ " " + match.second_innings.total_runs + "/" + match.second_innings.total_wickets);
                foreach (var e in match.events.Where(e => e.commentary != "")) output.WriteLine(e.event_type + " " + e.over+"."+e.ball+" " + e.commentary);
            }
        }
    }

    [Fact]
    public void Photon()
    {
        for (ulong seed = 0; seed < 300; seed++)
        {
            var match = MatchFixture.Create(101, 102, 101, 102, 103);
            match.type = Match.NewGameplay;
            var context = new MatchContext { Dice = new Dice(seed), Clock = TimeProvider.System };
            var server = PhotonCaptModeServer.Setup(match, context);
            int ticks = 0;
            while (!server.HasEnded)
            {
                // Events are taken but not answered, so the match has to reach its end by ticks
                // alone.
                while (server.takeEvent() is { } e) { }
                server.tick();
                if (++ticks > 20000) throw new Exception("waits");
            }
            if (seed < 2)
            {
                output.WriteLine(ticks + " " + string.Join(" ", match.events.Select(e => e.event_type + (e.event_type == "runs" ? e.runs : ""))));
                output.WriteLine(match.result_message + " " + match.first_innings.total_runs + "/" + match.first_innings.total_wickets+ " " + match.second_innings.total_runs + "/" + match.second_innings.total_wickets);
            }
        }
    }
}
public class BenchSmoke(Xunit.Abstractions.ITestOutputHelper output)
{
    static Match Make()
    {
        var match = MatchFixture.Create();
        match.total_overs = 20; match.max_number_of_players = 11; match.max_number_of_wickets = 10;
        foreach (var (order, first) in new[] { (match.home_team_match_order, 1), (match.away_team_match_order, 101) })
        {
            // The ids are 1 to 11 for the home side and 101 to 111 for the away side, so no player
            // is in both.
            order.batting_positions = [.. Enumerable.Range(0, 11).Select(i => BattingPosition.create(i + 1, first + i))];
            // The last five players bowl in turn. With first = 1, overs 1 to 5 go to players 11,
            // 10, 9, 8 and 7, and over 6 to player 11 again, so each bowls four of the 20 overs
            // and never two in a row.
            order.bowling_positions = [.. Enumerable.Range(0, 20).Select(i => BowlingPosition.create(i + 1, first + 10 - i % 5, null))];
            order.powerplay_over = 1;
            order.wicket_keeper_id = first;
        }
        return match;
    }
    [Fact]
    public void Whole()
    {
        foreach (bool keep in new[] { false, true })
        {
            // These add up over all three rounds, hence the division by n and by 3 below. The
            // number of ties isn't divided: it is a count out of 60000 matches.
            int n = 20000; double runs = 0, wkts = 0, balls = 0, ext = 0; int ties = 0;
            var dice = new Dice(5);
            var context = new MatchContext { Dice = dice, Clock = TimeProvider.System };
            var matches = Enumerable.Range(0, 200).Select(_ => Make()).ToList();
            for (int round = 0; round < 3; round++)
            {
                // Each round is timed on its own, because the first one also bears the cost of JIT
                // compilation.
                var watch = System.Diagnostics.Stopwatch.StartNew();
                long mem = GC.GetAllocatedBytesForCurrentThread();
                for (int i = 0; i < n; i++)
                {
                    var m = matches[i % 200];
                    // Each match is simulated 100 times per round, so the events and scores of its
                    // last run have to go first. The new innings objects count towards the bytes
                    // per match.
                    m.events.Clear(); m.first_innings = new(); m.second_innings = new();
                    MatchSimulation.simulateWholeMatch(m, context, keep);
                    runs += m.first_innings.total_runs; wkts += m.first_innings.total_wickets; balls += m.first_innings.total_balls;
                    ext += m.first_innings.wides + m.first_innings.byes; if (m.winner_team_id == -1) ties++;
                }
                output.WriteLine($"keep {keep}: {n / watch.Elapsed.TotalSeconds:0}/s {(GC.GetAllocatedBytesForCurrentThread() - mem) / n} bytes");
            }
            output.WriteLine($"runs {runs / n / 3:0.0} w {wkts / n / 3:0.00} balls {balls / n / 3:0.0} extras {ext / n / 3:0.00} ties {ties}");
        }
        var one = Make();
        MatchSimulation.simulateWholeMatch(one, new MatchContext { Dice = new Dice(3), Clock = TimeProvider.System }, true);
        foreach (var e in one.events) output.WriteLine($"{e.inning} {e.event_type} {e.over}.{e.ball} {e.runs} {e.total}/{e.wickets} {e.commentary}");
    }
}
