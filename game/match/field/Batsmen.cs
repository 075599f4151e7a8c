namespace Vantrel.Game;

/// <summary>The two at the crease. They stand at both ends, and change with every run.</summary>
sealed class Batsmen(Ground ground, PlayerLook look)
{
    const float RunSeconds = .74f, WalkSeconds = 1.9f;

    static readonly SKPoint pavilion = new(.6f, .78f);

    readonly Dictionary<int, GroundPerson> persons = [];
    readonly Queue<Tween> coming = [];
    float side = 1;

    /// <summary>Who faces the next ball, once somebody has come in.</summary>
    public GroundPerson? Striker => persons.Values.MinBy(person => person.Home.Y);

    /// <summary>The bowler runs in on one side of his stumps, the partner waits on the other.</summary>
    public void MakeWay(Bowling bowling) => side = -MathF.Sign(bowling.Mark.X);

    /// <summary>Those who bat now are out there, the one on strike opposite the bowler. A new one walks in.</summary>
    public void Follow(Match match)
    {
        foreach (var record in match.getCurrentlyBattingPlayersMatchBattingRecords())
        {
            if (!persons.TryGetValue(record.player_id, out var person))
            {
                person = persons[record.player_id] = ground.Add(GroundRole.Batsman, look, pavilion);
                person.LeftHanded = record.batting_style_name == "LHB";
            }
            var place = Place(person, record.is_on_strike);
            if (person.Home == place) continue;
            person.Home = place;
            coming.Enqueue(GoHome(person, SKPoint.Distance(person.Spot, place) * WalkSeconds + .1f));
        }
    }

    /// <summary>Waits until everybody is in his place.</summary>
    public async Task TakeGuard()
    {
        while (coming.TryDequeue(out var way))
            if (way.Running) await way.Ended();
    }

    /// <summary>Changes ends once for every run.</summary>
    public async Task Run(int runs)
    {
        for (; runs > 0; runs--)
        {
            Wait? arrived = null;
            foreach (var person in persons.Values)
            {
                person.Stroke = null;
                person.Home = Place(person, person.Home.Y > 0);
                arrived = GoHome(person, RunSeconds).Ended();
            }
            if (arrived != null) await arrived;
        }
    }

    /// <summary>Somebody is out, and walks off.</summary>
    public void Dismiss(int player_id)
    {
        if (!persons.Remove(player_id, out var person)) return;
        person.Stroke = null;
        person.RunTo(pavilion, SKPoint.Distance(person.Spot, pavilion) * WalkSeconds, delay: .7f).Then(person.Destroy);
    }

    SKPoint Place(GroundPerson person, bool onStrike) => onStrike ? new(person.LeftHanded ? -.055f : .055f, -.2f) : new(side * .14f, .23f);

    static Tween GoHome(GroundPerson person, float seconds) =>
        person.RunTo(person.Home, seconds).Then(() => person.Face(person.Home.Y < 0 ? Bowling.Crease : FieldingSide.Wicket));
}
