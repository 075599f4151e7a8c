namespace Vantrel.Game;

/// <summary>The people on the ground: who stands where, and how a ball is played.</summary>
public sealed class PlayAreaController(Ground ground, GameManager game)
{
    Cast? cast;
    Bowling bowling = Bowling.Of("");
    (bool Spins, int Aggression, bool LeftHanded) field;
    bool playing;

    /// <summary>The captains meet the umpire in the middle.</summary>
    public void gatherForToss(Match match)
    {
        ground.Clear();
        ground.Add(GroundRole.Umpire, PlayerLook.Umpire, new(0, -.08f)).Face(default);
        ground.Add(GroundRole.Fielder, Shirts.Of(match, home: true).Figure(), new(-.11f, .04f)).Face(default);
        ground.Add(GroundRole.Fielder, Shirts.Of(match, home: false).Figure(2), new(.11f, .04f)).Face(default);
    }

    /// <summary>Both sides come out in their shirts.</summary>
    public void setUpInnings(Match match)
    {
        ground.Clear();
        (bowling, field) = (Bowling.Of(""), (false, Aggression.Neutral, false));
        cast = new(ground, match);
    }

    /// <summary>Those who play now are in their places, and the field is set for them.</summary>
    public void followMatch(Match match)
    {
        if (cast == null) return;
        string style = match.getCurrentlyBowlingPlayersMatchBowlingRecords()?.bowling_style_full_name ?? "";
        if (bowling != Bowling.Of(style))
        {
            bowling = Bowling.Of(style);
            cast.MakeWay(bowling);
        }
        cast.Batsmen.Follow(match);
        Set(field with
        {
            Spins = BowlingStyle.Kind(style) == "Spin",
            LeftHanded = match.getOnstrikeBatsmanBattingRecord()?.batting_style_name == "LHB",
        });
    }

    /// <summary>The fielders come closer or go deeper.</summary>
    /// <param name="aggression_type">0 to 4, as in <see cref="Aggression"/>.</param>
    public void changeFieldingLayoutByBowlerAggression(int aggression_type) => Set(field with { Aggression = aggression_type });

    void Set((bool Spins, int Aggression, bool LeftHanded) wanted)
    {
        if (field == wanted || cast == null) return;
        field = wanted;
        cast.Fielding.Set(FieldSetting.Of(field.Spins, field.Aggression, field.LeftHanded));
        if (!playing) cast.Fielding.GoHome();
    }

    /// <summary>Plays a ball until all are ready for the next.</summary>
    /// <param name="seen">Called when everybody sees what the ball brings.</param>
    public async Task Play(MatchEvent ball, Action seen)
    {
        playing = true;
        await new BallPlay(cast!, bowling, ball, game.dice, game.playOneShot, seen).Play();
        playing = false;
    }
}
