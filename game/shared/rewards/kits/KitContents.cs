namespace Vantrel.Game;

/// <summary>
/// The contents of a kit, stored on this machine until the manager has seen them. Each kind of kit has a field of its
/// own.
/// </summary>
sealed class KitContents
{
    public KitRewards Kit = new();
    public DailyKitRewards DailyKit = new();
    public PowerUpRewards PowerUps = new();

    /// <summary>How the kit looks, as a <see cref="Look.KitTier"/>.</summary>
    public int Tier = (int)Look.KitTier.Gold;

    /// <summary>See <see cref="KitOpeningView.AllAtOnce"/>.</summary>
    public bool AllAtOnce;

    public Prize[] ListPrizes() => [.. Prize.Of(Kit), .. Prize.Of(DailyKit), .. Prize.Of(PowerUps)];
}
