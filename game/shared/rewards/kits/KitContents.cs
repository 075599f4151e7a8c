namespace Vantrel.Game;

/// <summary>What has been won or bought, as it is kept on this machine until the manager has seen it. Each sort of kit has its own record.</summary>
sealed class KitContents
{
    public ChestRewardsData Kit = new();
    public NewDailyRewardsData DailyKit = new();
    public GachaRewardsValues PowerUps = new();

    /// <summary>A <see cref="Look.Tier"/>: how the kit looks.</summary>
    public int Tier = (int)Look.Tier.Gold;

    /// <summary>See <see cref="KitOpeningView.AllAtOnce"/>.</summary>
    public bool AllAtOnce;

    public Prize[] Prizes() => [.. Prize.Of(Kit), .. Prize.Of(DailyKit), .. Prize.Of(PowerUps)];
}
