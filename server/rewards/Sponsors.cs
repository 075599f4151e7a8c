namespace Vantrel.Server;

/// <summary>Rewards managers for watching the sponsor's clips, a few a day.</summary>
sealed class Sponsors(World world)
{
    public const int MinLevel = 6;
    public const int ClipsPerDay = 3;
    public const int Glintcoins = 1;

    public FreeGlintcoinsData Offer(Manager manager) =>
        new()
        {
            CanWatchVideo = WhyNotWatch(manager) == "",
            WhyNoVideo = WhyNotWatch(manager),
            GlintcoinsPerVideo = Glintcoins,
        };

    string WhyNotWatch(Manager manager) =>
        Reputations.LevelOf(manager) < MinLevel ? $"Sponsors only pay managers of level {MinLevel} and above."
        : SeenToday(manager) >= ClipsPerDay ? $"You've seen all {ClipsPerDay} of today's clips. More tomorrow!"
        : "";

    int SeenToday(Manager manager) => world.Actions.Today(manager).CountOf(Actions.SponsorsClip);

    public string Pay(Manager manager)
    {
        Refusal.ThrowIf(WhyNotWatch(manager));
        world.Actions.Record(manager, Actions.SponsorsClip);
        world.Bank.PayGlintcoins(manager, Glintcoins, "A sponsor's clip");
        return $"{Quantity.Of(Glintcoins, "Glintcoin")} from our sponsor!";
    }
}

sealed partial class World
{
    public Sponsors Sponsors => field ??= Component<Sponsors>();
}
