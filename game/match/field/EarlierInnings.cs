namespace Vantrel.Game;

/// <summary>The innings that is over when a chase begins. While it is told, those who played it are on the ground.</summary>
sealed class EarlierInnings
{
    const float Running = .3f, Exciting = 10;

    static readonly SKPoint[] ends = [new(.055f, -.2f), new(-.14f, .23f)];

    readonly Ground ground;
    readonly FieldingSide fielding;
    readonly GroundPerson[] batsmen;
    int turn;

    public EarlierInnings(Ground ground, Match match)
    {
        this.ground = ground;
        ground.Clear();
        // who bats now has bowled then
        fielding = new(ground, Shirts.Of(match, Craft.Batting), match.GetCurrentInnings().WicketKeeperId);
        var shirt = Shirts.Of(match, Craft.Bowling);
        batsmen = [.. ends.Select((end, i) => ground.Add(GroundRole.Batsman, shirt.Figure(i), end))];
        batsmen[0].Face(Bowling.Crease);
        batsmen[1].Face(FieldingSide.Wicket);
        ground.Add(GroundRole.Umpire, PlayerLook.Umpire, new(-.05f, .42f)).Face(FieldingSide.Wicket);
    }

    /// <summary>The batsmen run, or those in the field are glad; the crowd answers.</summary>
    public void Show(int runs, int wickets)
    {
        foreach (var person in fielding.Everybody) person.RaiseArms(wickets > 0 ? 1 : 0);
        if (runs > 0)
        {
            turn++;
            foreach (var (i, person) in batsmen.Index()) person.RunTo(ends[(i + turn) % 2], Running).Then(() => person.Face(ends[(i + turn + 1) % 2]));
        }
        if (wickets > 0 || runs >= Exciting) ground.Crowd.Cheer(FieldingSide.Wicket, .5f);
    }
}
