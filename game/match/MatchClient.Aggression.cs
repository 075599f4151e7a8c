namespace Vantrel.Game;

/// <summary>How boldly the manager's team plays: chosen before an over, and between any two balls.</summary>
public sealed partial class MatchClient
{
    static readonly MatchEvent SelectAggression = new() { event_type = "SELECT_AGGRESSION" };

    AggressionLevels? levels;
    bool aggression_of_batting;

    /// <summary>As in <see cref="Aggression"/>. Each innings begins in the middle.</summary>
    public int AggressionLevel
    {
        get => aggression_of_batting == match.getCurrentInnings().is_home_team ? field : Aggression.Neutral;
        private set;
    } = Aggression.Neutral;

    /// <summary>Counts from the next ball on.</summary>
    public void SetAggression(int level)
    {
        (aggression_of_batting, AggressionLevel) = (match.getCurrentInnings().is_home_team, level);
        if (aggression_of_batting) match.setBatsmanAgression(level, level);
        else
        {
            match.setBowlerAgression(level);
            play_area_controller.changeFieldingLayoutByBowlerAggression(level);
        }
    }

    /// <summary>Below the players, the manager changes his mind at any moment once the first ball is on its way.</summary>
    void ShowAggression()
    {
        var innings = match.getCurrentInnings();
        bool plays = source.Asks(SelectAggression) && match.getCurrentlyBowlingPlayersMatchBowlingRecords() != null
            && match.getOnstrikeBatsmanBattingRecord() != null;
        if (levels == null || levels.Bats != innings.is_home_team || levels.Level != AggressionLevel)
        {
            levels?.Destroy();
            levels = view.AggressionStrip.Add(new AggressionLevels(this, AggressionLevel, small: true));
        }
        levels.Tell();
        view.AggressionStrip.Active = plays;
    }
}
