namespace Vantrel.Game;

/// <summary>One ball on the ground, from the run-up until all are back in their places.</summary>
sealed class BallPlay(Ground ground, string outcome)
{
    const float RunUp = 1;

    static readonly SKPoint start = new(.08f, .86f), crease = new(.06f, .3f), bounce = new(.01f, -.06f), bat = new(-.01f, -.2f), stumps = new(0, -.29f);

    readonly GroundPerson bowler = ground["Bowler"]!;
    readonly GroundPerson striker = ground.Persons.Where(person => person.Role == GroundRole.Batsman).MinBy(person => person.Spot.Y)!;
    readonly GroundPerson partner = ground.Persons.Where(person => person.Role == GroundRole.Batsman).MaxBy(person => person.Spot.Y)!;

    public async Task Play(Action seen)
    {
        foreach (var person in ground.Persons) person.Named = false;
        await Bowl();
        if (outcome == "W") await ground.Ball.Fly(bat, stumps, 2, .12f).Ended();
        else await Hit();
        seen();
        await GoBack();
    }

    async Task Bowl()
    {
        await bowler.RunTo(start, .7f).Ended();
        bowler.HasBall = true;
        bowler.Change("Stroke", 0, 1, .35f, arm => bowler.Stroke = arm, Ease.Linear, delay: RunUp - .25f);
        striker.Change("Stroke", 0, .2f, .4f, swing => striker.Stroke = swing, delay: RunUp - .3f);
        await bowler.RunTo(crease, RunUp).Ended();
        bowler.HasBall = false;
        await ground.Ball.Fly(crease, bounce, 16, .3f).Ended();
        await ground.Ball.Fly(bounce, bat, 8, .17f).Ended();
        if (outcome != "W") striker.Change("Stroke", .45f, 1, .2f, swing => striker.Stroke = swing, Ease.Linear);
    }

    async Task Hit()
    {
        var (to, height, seconds) = outcome switch
        {
            "6" => (new SKPoint(-.78f, .86f), 190f, 1.8f),
            "4" => (new SKPoint(1.02f, .22f), 24f, 1.3f),
            "0" => (new SKPoint(.2f, -.06f), 4f, .6f),
            "1" => (new SKPoint(.5f, .08f), 10f, .9f),
            _ => (new SKPoint(-.76f, .3f), 16f, 1.2f),
        };
        bool boundary = outcome is "4" or "6";
        var flight = ground.Ball.Fly(bat, to, height, seconds, outcome == "6" ? Ease.Linear : Ease.Out);
        var fielder = ground.Persons.Where(person => person.Role == GroundRole.Fielder).MinBy(person => SKPoint.Distance(person.Spot, to))!;
        fielder.RunTo(boundary ? Limb.Along(fielder.Spot, to, .6f) : to, seconds);
        if (!boundary) await Run(int.Parse(outcome));
        await flight.Ended();
        if (!boundary) await ground.Ball.Fly(to, crease, 34, .8f).Ended();
    }

    /// <summary>The batters change ends with every run.</summary>
    async Task Run(int runs)
    {
        for (; runs > 0; runs--)
        {
            striker.Stroke = null;
            (striker.Home, partner.Home) = (partner.Home, striker.Home);
            striker.RunTo(striker.Home, .9f);
            await partner.RunTo(partner.Home, .9f).Ended();
        }
    }

    async Task GoBack()
    {
        ground.Ball.Hide();
        (striker.Stroke, bowler.Stroke) = (null, null);
        foreach (var person in ground.Persons)
            if (person.Spot != person.Home) person.RunTo(person.Home, .8f);
        await ground.Screen!.Time.Seconds(.85);
        foreach (var person in ground.Persons)
        {
            person.FaceTheBall();
            person.Named = person.Role != GroundRole.Batsman;
        }
    }
}
