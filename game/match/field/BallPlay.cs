namespace Vantrel.Game;

/// <summary>One ball on the ground, from the run-up until the bowler is back at his mark.</summary>
/// <param name="seen">Called at the moment in which everybody sees what the ball brings.</param>
sealed class BallPlay(Ground ground, FieldingSide side, Batsmen batsmen, Bowling bowling, MatchEvent ball, Action<string> play, Action seen)
{
    const float WalkBack = .75f, Admired = 1.25f;

    static readonly SKPoint bat = new(0, -.19f), behindStumps = new(0, -.44f);

    readonly GroundPerson bowler = side.Bowler;
    readonly GroundPerson? striker = batsmen.Striker;

    bool IsOut => ball.event_type == "out";
    bool IsHit => !IsOut || ball.mode_of_dismissal is not ("BOWLED" or "LBW");

    public async Task Play()
    {
        await Bowl();
        if (IsOut) await Fall();
        else if (ball.runs is 4 or 6) await Clear();
        else if (ball.runs > 0) await Run();
        else await Stop();
        await GoBack();
    }

    async Task Bowl()
    {
        bowler.HasBall = true;
        bowler.Swing(0, 1, .34f, delay: bowling.Run - .24f);
        striker?.Swing(0, .2f, .35f, delay: bowling.Run - .1f);
        await bowler.RunTo(bowling.Release, bowling.Run).Ended();
        play(Sounds.BowlerWhoosh);
        bowler.HasBall = false;
        bowler.RunTo(bowling.Release + new SKPoint(.03f, -.06f), .3f).Then(() => bowler.Stroke = null);

        var bounce = new SKPoint(bowling.Turn == 0 ? 0 : -bowling.Turn, -.05f);
        await ground.Ball.Fly(bowling.Release, bounce, bowling.Height, bowling.Flight * .68f).Ended();
        striker?.Swing(.2f, .5f, bowling.Flight * .32f);
        await ground.Ball.Fly(bounce, bat, bowling.Height * .4f, bowling.Flight * .32f).Ended();
        striker?.Swing(.5f, 1, .18f);
        if (IsHit) play(ball.runs switch { 4 or 6 => Sounds.BatHard, 0 => Sounds.BatSoft, _ => Sounds.BatHit });
    }

    /// <summary>Four or six: nobody gets there in time.</summary>
    async Task Clear()
    {
        float way = Sector.Direction(ball.field_segment, side.Fielders, intoGap: true);
        var over = Sector.Along(way, 1.07f);
        var chaser = side.Nearest(over);
        chaser.RunTo(Limb.Along(chaser.Spot, Sector.Along(way, .95f), .8f), 1.1f);
        if (ball.runs == 6) await ground.Ball.Fly(bat, over, 150 + 40 * ball.shot_power, 1.5f).Ended();
        else if (ball.is_lofty)
        {
            var down = Sector.Along(way, .8f);
            await ground.Ball.Fly(bat, down, 90, .95f).Ended();
            await ground.Ball.Fly(down, over, 16, .35f).Ended();
        }
        else await ground.Ball.Fly(bat, over, 5, 1.15f, t => 1 - MathF.Pow(1 - t, 1.6f)).Ended();
        seen();
        ground.Ball.Hide();
    }

    /// <summary>The batsmen run while a fielder fetches the ball.</summary>
    async Task Run()
    {
        float way = Sector.Direction(ball.field_segment, side.Fielders, intoGap: ball.runs > 1);
        var spot = Sector.Along(way, ball.runs switch { 1 => .62f, 2 => .8f, _ => .93f });
        float roll = .55f + .25f * ball.runs;
        var flight = ground.Ball.Fly(bat, spot, 8, roll, Ease.Out);
        var fielder = side.Nearest(spot);
        var run = fielder.RunTo(spot, roll + .05f);
        var back = ThrowIn(fielder, run);
        await batsmen.Run(ball.runs);
        seen();
        await back;
    }

    async Task ThrowIn(GroundPerson fielder, Tween arrives)
    {
        await arrives.Ended();
        fielder.Face(FieldingSide.Wicket);
        await ground.Ball.Fly(fielder.Spot, behindStumps, 36, .55f).Ended();
        play(Sounds.BallTip);
        ground.Ball.Hide();
    }

    /// <summary>No run: straight to somebody, or through to the keeper.</summary>
    async Task Stop()
    {
        float way = Sector.Direction(ball.field_segment, side.Fielders, intoGap: false);
        var fielder = side.Nearest(Sector.Along(way, .6f));
        var spot = Limb.Along(bat, fielder.Spot, .92f);
        fielder.RunTo(spot, .5f);
        await ground.Ball.Fly(bat, spot, 4, .2f + SKPoint.Distance(bat, spot) * .8f, Ease.Out).Ended();
        seen();
        ground.Ball.Hide();
    }

    async Task Fall()
    {
        var hero = ball.mode_of_dismissal switch
        {
            "BOWLED" => await Hit(),
            "LBW" => await Trap(),
            "CAUGHT_BEHIND" => await Nick(),
            _ => await Catch(),
        };
        seen();
        ground.Ball.Hide();
        batsmen.Dismiss(ball.runout_batsman_id != 0 ? ball.runout_batsman_id : ball.batsman_id);
        side.Celebrate(hero);
    }

    async Task<GroundPerson> Hit()
    {
        await ground.Ball.Fly(bat, GroundStumps.Spot, 2, .1f).Ended();
        play(Sounds.Stumps);
        ground.Stumps.Break();
        return bowler;
    }

    /// <summary>On the pads; everybody appeals, and the finger goes up.</summary>
    async Task<GroundPerson> Trap()
    {
        play(Sounds.BallTip);
        bowler.Face(Bowling.Crease + new SKPoint(0, .4f));
        bowler.RaiseArms(1);
        side.Keeper.RaiseArms(1);
        await ground.Screen!.Time.Seconds(.75);
        return bowler;
    }

    async Task<GroundPerson> Nick()
    {
        await ground.Ball.Fly(bat, side.Keeper.Spot, 10, .28f).Ended();
        return side.Keeper;
    }

    async Task<GroundPerson> Catch()
    {
        float way = Sector.Direction(ball.field_segment, side.Fielders, intoGap: false);
        var fielder = side.Nearest(Sector.Along(way, .65f));
        var under = Limb.Along(fielder.Spot, Sector.Along(way, .7f), .5f);
        fielder.RunTo(under, .8f).Then(() => fielder.RaiseArms(1));
        await ground.Ball.Fly(bat, under, 130, 1.25f).Ended();
        return fielder;
    }

    async Task GoBack()
    {
        var time = ground.Screen!.Time;
        if (IsOut || ball.runs is 4 or 6) await time.Seconds(Admired);
        ground.Ball.Hide();
        ground.Stumps.Mend();
        if (striker is { Destroyed: false }) striker.Stroke = null;
        bowler.Stroke = null;
        side.GoHome();
        bowler.Home = bowling.Mark;
        await side.GoHome(bowler, WalkBack).Ended();
    }
}
