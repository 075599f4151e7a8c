namespace Vantrel.Game;

/// <summary>
/// Animates players on the ground while the first innings is summed up over by over, before the manager's team chases.
/// </summary>
sealed class FirstInningsAnimation
{
    const float Running = .3f;
    const float Exciting = 10;

    static readonly SKPoint[] ends = [new(.055f, -.2f), new(-.14f, .23f)];

    readonly Ground ground;
    readonly FieldersOnGround fielding;
    readonly GroundPerson[] batsmen;
    int turn;

    public FirstInningsAnimation(Ground ground, Match match)
    {
        this.ground = ground;
        ground.Clear();
        // show the first innings, in which the side that is batting now was in the field
        fielding = new(ground, MatchShirts.Of(match, Discipline.Batting), match.GetCurrentInnings().WicketKeeperId);
        var shirt = MatchShirts.Of(match, Discipline.Bowling);
        batsmen = [.. ends.Select((end, i) => ground.Add(GroundRole.Batsman, shirt.Appearance(i), end))];
        batsmen[0].FaceTowards(BowlingAction.Crease);
        batsmen[1].FaceTowards(FieldersOnGround.Wicket);
        ground.Add(GroundRole.Umpire, PlayerAppearance.Umpire, new(-.05f, .42f)).FaceTowards(FieldersOnGround.Wicket);
    }

    /// <summary>
    /// Shows the result of an over: the batsmen run, the fielders celebrate a wicket, and the crowd cheers for wickets
    /// or many runs.
    /// </summary>
    public void Show(int runs, int wickets)
    {
        foreach (var person in fielding.Everybody)
            person.RaiseArms(wickets > 0 ? 1 : 0);
        if (runs > 0)
        {
            turn++;
            foreach (var (i, person) in batsmen.Index())
                person.RunTo(ends[(i + turn) % 2], Running).Then(() => person.FaceTowards(ends[(i + turn + 1) % 2]));
        }
        if (wickets > 0 || runs >= Exciting)
            ground.Crowd.Cheer(FieldersOnGround.Wicket, .5f);
    }
}
