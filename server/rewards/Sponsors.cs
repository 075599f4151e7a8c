namespace Vantrel.Server;

/// <summary>Rewards managers for watching the sponsor's clips, a few a day.</summary>
sealed class Sponsors(World world)
{
    public const int MinLevel = 6;
    public const int ClipsPerDay = 3;
    public const int Glintcoins = 1;

    public FreeGlintcoinsData Offer(Manager manager)
    {
        string whyNotWatch = WhyNotWatch(manager);
        return new()
        {
            CanWatchVideo = whyNotWatch == "",
            WhyNoVideo = whyNotWatch,
            GlintcoinsPerVideo = Glintcoins,
        };
    }

    /// <summary>The reason why a manager can't watch another clip today, or empty if they can.</summary>
    string WhyNotWatch(Manager manager)
    {
        if (Reputations.LevelOf(manager) < MinLevel)
            return $"Sponsors only pay managers of level {MinLevel} and above.";
        int clipsToday = world.Actions.Today(manager).CountOf(Actions.SponsorsClip);
        return clipsToday >= ClipsPerDay ? $"More clips come {world.Clock.NextDayText}." : "";
    }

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
