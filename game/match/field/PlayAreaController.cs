namespace Vantrel.Game;

/// <summary>The people on the ground: who stands where, and how a ball is played.</summary>
public sealed class PlayAreaController(Ground ground, GameManager game)
{
    const int SameShirts = 6;

    FieldingSide? side;
    Batsmen? batsmen;
    Bowling bowling = Bowling.Of("");
    (bool Spins, int Aggression, bool LeftHanded) field;
    bool playing;

    /// <summary>Both sides come out in their shirts.</summary>
    public void setUpInnings(Match match)
    {
        bool home = match.getCurrentInnings().is_home_team;
        string bat = home ? match.home_team_jersey_type : match.away_team_jersey_type, other = home ? match.away_team_jersey_type : match.home_team_jersey_type;
        ground.Clear();
        (bowling, field) = (Bowling.Of(""), (false, Aggression.Neutral, false));
        side = new(ground, bat == other ? Jersey.Kits[SameShirts] : Kit(other));
        batsmen = new(ground, Kit(bat).Figure());
    }

    /// <summary>Those who play now are in their places, and the field is set for them.</summary>
    public void followMatch(Match match)
    {
        if (side == null) return;
        batsmen!.Follow(match);
        string style = match.getCurrentlyBowlingPlayersMatchBowlingRecords()?.bowling_style_full_name ?? "";
        if (bowling != Bowling.Of(style))
        {
            bowling = Bowling.Of(style);
            side.Bowler.Home = bowling.Mark;
            side.GoHome(side.Bowler, .8f);
        }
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
        if (field == wanted || side == null) return;
        field = wanted;
        side.Set(FieldSetting.Of(field.Spins, field.Aggression, field.LeftHanded));
        if (!playing) side.GoHome();
    }

    /// <summary>Plays a ball until all are ready for the next.</summary>
    /// <param name="seen">Called when everybody sees what the ball brings.</param>
    public async Task Play(MatchEvent ball, Action seen)
    {
        playing = true;
        await new BallPlay(ground, side!, batsmen!, bowling, ball, game.playOneShot, seen).Play();
        playing = false;
    }

    static Kit Kit(string jersey_type) => Jersey.Kits[int.TryParse(jersey_type, out int number) ? Math.Abs(number % Jersey.Kits.Length) : 0];
}
