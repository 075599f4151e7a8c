namespace Vantrel.Game;

/// <summary>How boldly the manager's team plays: chosen before an over, and between any two balls.</summary>
public sealed partial class MatchClient
{
    readonly Switch automatic = new("Auto: leave the wheel alone");
    AggressionLevels? levels;
    ElixirBar? elixir;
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
            SetField();
        }
    }

    /// <summary>Below the players, the manager changes his mind at any moment once the first ball is on its way.</summary>
    void ShowAggression()
    {
        var innings = match.getCurrentInnings();
        bool turnsWheel = innings.is_home_team && Wheel != null;
        view.AggressionStrip.Active = match.getCurrentlyBowlingPlayersMatchBowlingRecords() != null && match.getOnstrikeBatsmanBattingRecord() != null;
        (automatic.Active, automatic.On) = (turnsWheel, Wheel is { is_auto_mode_enabled: true });
        if (levels == null || levels.Bats != innings.is_home_team || levels.Level != AggressionLevel)
        {
            levels?.Destroy();
            levels = view.AggressionStrip.Add(new AggressionLevels(this, AggressionLevel, small: true));
        }
        levels.Active = !turnsWheel;
        elixir ??= view.AggressionStrip.Add(new ElixirBar(this, () => view.Cards.Striker), at: 0);
        ElixirChanged?.Invoke();
        levels.Tell();
    }

    /// <summary>Draws the sectors on the ground until what is given back is destroyed.</summary>
    internal SectorTouchController AskForSector(int sector, Action<int> chosen) => new(view.Ground, sector) { Chosen = chosen };

    /// <summary>From the next ball on, the players do without the wheel.</summary>
    internal void SetAutomatic(bool on)
    {
        Wheel!.is_auto_mode_enabled = on;
        game.logEventOnServer(on ? "NF5_AUTO_ON" : "NF5_AUTO_OFF");
        if (on) game.showToast("Auto mode will be activated from the next ball!", 2);
        ui_controller.setSpeed(on ? 2 : 1);
    }
}
