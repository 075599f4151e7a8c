/*
 * Turns the result of one ball, already decided in a MatchEvent, into movement and sound on the
 * ground. Play waits for the batsmen, shows the delivery, then picks one of four endings: wicket,
 * boundary, runs or no run. Each ending calls seen once, when its outcome is visible, and GoBack
 * then resets the scene. Movements started without await overlap the awaited ones, which set the
 * pace. An instance keeps the striker and bowler of its ball, so each ball needs a new one.
 */
namespace Vantrel.Game;

/// <summary>One ball on the ground, from the run-up until the bowler is back at his mark.</summary>
/// <param name="play">Plays a sound.</param>
/// <param name="seen">Called at the moment in which everybody sees what the ball brings.</param>
sealed class BallPlay(Cast cast, Bowling bowling, MatchEvent ball, Dice dice, Action<string> play, Action seen)
{
    const float WalkBack = .7f, Admired = 1.2f;

    static readonly SKPoint bat = new(0, -.19f), behindStumps = new(0, -.42f);

    readonly Ground ground = cast.Ground;
    readonly FieldingSide side = cast.Fielding;
    readonly GroundPerson bowler = cast.Fielding.Bowler;
    /// <summary>
    /// Looked up once, at creation, so he remains the same person after the ends change or he is
    /// dismissed. Batsmen.Follow must have brought him in before; with nobody at the crease this is
    /// null.
    /// </summary>
    readonly GroundPerson? striker = cast.Batsmen.Striker;

    bool IsOut => ball.event_type == "out";
    bool IsBoundary => !IsOut && ball.runs is 4 or 6;
    /// <summary>
    /// Also true when there is no dismissal, so a ball without runs still gets the soft bat sound.
    /// </summary>
    bool IsHit => ball.mode_of_dismissal is not ("BOWLED" or "LBW");

    public async Task Play()
    {
        await cast.Batsmen.TakeGuard();
        await Bowl();
        if (IsOut) await Fall();
        else if (IsBoundary) await Clear();
        else if (ball.runs > 0) await Run();
        else await Stop();
        await GoBack();
    }

    async Task Bowl()
    {
        bowler.HasBall = true;
        side.WalkIn(bowling.Run + .2f);
        // The arm starts before the run-up ends: with a run of .9 s it swings from .66 to 1.0, so
        // the release falls within the swing.
        bowler.Swing(0, 1, .34f, delay: bowling.Run - .24f);
        striker?.Swing(0, .2f, .35f, delay: bowling.Run - .1f);
        await bowler.RunTo(bowling.Release, bowling.Run).Ended();
        play(Sounds.BowlerWhoosh);
        bowler.HasBall = false;
        // Not awaited, so he follows through while the ball flies. Adding Release.X again takes
        // him from .05 to .1 sideways, away from the stumps.
        bowler.RunTo(bowling.Release + new SKPoint(bowling.Release.X, -.06f), .3f).Then(() => bowler.Stroke = null);

        // The ball pitches on the opposite side of its turn, so that it still meets the bat: a
        // turn of .035 bounces at -.035 and moves right to 0.
        var bounce = new SKPoint(-bowling.Turn, -.05f);
        await ground.Ball.Fly(bowling.Release, bounce, bowling.Height, bowling.Flight * .68f).Ended();
        striker?.Swing(.2f, .5f, bowling.Flight * .32f);
        await ground.Ball.Fly(bounce, bat, bowling.Height * .4f, bowling.Flight * .32f).Ended();
        striker?.Swing(.5f, 1, .18f);
        if (IsHit) play(ball.runs switch { 4 or 6 => Sounds.BatHard, 0 => Sounds.BatSoft, _ => Sounds.BatHit });
    }

    /// <summary>Four or six: nobody gets there in time.</summary>
    async Task Clear()
    {
        var rope = Sector.Towards(ball.field_segment, side.Fielders, dice);
        var over = Limb.Along(bat, rope, 1.07f);
        var chaser = side.Nearest(rope);
        chaser.RunTo(Limb.Along(chaser.Spot, rope, .75f), 1.1f);
        if (ball.runs == 6) await ground.Ball.Fly(bat, over, 140 + 40 * ball.shot_power, 1.5f).Ended();
        else if (ball.is_lofty)
        {
            var down = Limb.Along(bat, rope, .8f);
            await ground.Ball.Fly(bat, down, 90, .95f).Ended();
            await ground.Ball.Fly(down, over, 16, .35f).Ended();
        }
        else await ground.Ball.Fly(bat, over, 5, 1.1f, t => 1 - MathF.Pow(1 - t, 1.5f)).Ended();
        seen();
        ground.Ball.Hide();
        cast.Signal(ball);
        cast.Answer(rope, cast.HomeBats, ball.runs == 6 ? 1 : .5f);
        if (cast.HomeBats) play(ball.runs == 6 ? Sounds.CheerForSix : Sounds.CheerForFour);
    }

    /// <summary>The batsmen run while a fielder fetches the ball.</summary>
    async Task Run()
    {
        var rope = Sector.Towards(ball.field_segment, side.Fielders, ball.runs > 1 ? dice : null);
        var spot = Limb.Along(bat, rope, ball.runs switch { 1 => .62f, 2 => .8f, _ => .93f });
        // One run gives .8 s, three give 1.3 s.
        float roll = .55f + .25f * ball.runs;
        ground.Ball.Fly(bat, spot, 8, roll, Ease.Out);
        var fielder = side.Nearest(spot);
        // Started before the batsmen run, so both happen together. For one run they need .74 s and
        // the throw is in after 1.35; for three it is in after 1.85, before their 2.22. Hence both
        // are awaited.
        var back = ThrowIn(fielder, fielder.RunTo(spot, roll + .05f));
        await cast.Batsmen.Run(ball.runs);
        seen();
        await back;
    }

    async Task ThrowIn(GroundPerson fielder, Tween arrives)
    {
        await arrives.Ended();
        fielder.Face(FieldingSide.Wicket);
        await ground.Ball.Fly(fielder.Spot, behindStumps, 36, .5f).Ended();
        play(Sounds.BallTip);
        ground.Ball.Hide();
    }

    /// <summary>No run: straight to somebody.</summary>
    async Task Stop()
    {
        var rope = Sector.Towards(ball.field_segment, side.Fielders);
        var fielder = side.Nearest(Limb.Along(bat, rope, .6f));
        var spot = Limb.Along(bat, fielder.Spot, .92f);
        fielder.RunTo(spot, .5f);
        // Longer shots take longer: a distance of .5 gives .6 s, when the fielder has already
        // arrived after .5.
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
        cast.Signal(ball);
        cast.Answer(hero.Spot, !cast.HomeBats, .8f);
        play(cast.HomeBats ? Sounds.Groan : Sounds.CheerForWicket);
        // An ID of 0 means that no batsman was run out, so the one who faced the ball goes.
        cast.Batsmen.Dismiss(ball.runout_batsman_id != 0 ? ball.runout_batsman_id : ball.batsman_id);
        side.Celebrate(hero);
    }

    async Task<GroundPerson> Hit()
    {
        await ground.Ball.Fly(bat, GroundStumps.Spot, 2, .1f).Ended();
        play(Sounds.Stumps);
        ground.Stumps.Break();
        return bowler;
    }

    /// <summary>On the pads: everybody appeals, and the umpire takes his time.</summary>
    async Task<GroundPerson> Trap()
    {
        play(Sounds.BallTip);
        bowler.Face(cast.Umpire.Spot);
        bowler.RaiseArms(1);
        side.Keeper.RaiseArms(1);
        await ground.Screen!.Time.Seconds(.8);
        return bowler;
    }

    async Task<GroundPerson> Nick()
    {
        await ground.Ball.Fly(bat, side.Keeper.Spot, 10, .28f).Ended();
        return side.Keeper;
    }

    async Task<GroundPerson> Catch()
    {
        var rope = Sector.Towards(ball.field_segment, side.Fielders);
        var fielder = side.Nearest(Limb.Along(bat, rope, .65f));
        // He meets the ball halfway, and arrives after .8 s, leaving .45 s to wait with raised
        // arms.
        var under = Limb.Along(fielder.Spot, Limb.Along(bat, rope, .7f), .5f);
        fielder.RunTo(under, .8f).Then(() => fielder.RaiseArms(1));
        await ground.Ball.Fly(bat, under, 130, 1.25f).Ended();
        return fielder;
    }

    async Task GoBack()
    {
        // The pause comes before the reset, or broken stumps and celebrations would vanish at
        // once. It runs on the screen's clock, so the ground must be on a screen.
        if (IsOut || IsBoundary) await ground.Screen!.Time.Seconds(Admired);
        ground.Ball.Hide();
        ground.Stumps.Mend();
        striker?.Stroke = null;
        bowler.Stroke = null;
        side.GoHome();
        // Only the bowler's return is awaited; Play doesn't wait for the others sent home above.
        await side.GoHome(bowler, WalkBack).Ended();
    }
}
