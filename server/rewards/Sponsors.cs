namespace Vantrel.Server;

/// <summary>Pays managers for watching clips of the club's sponsor, a few a day.</summary>
sealed class Sponsors(World world)
{
    public const int Level = 6, ClipsADay = 3, Glintcoins = 1;

    public FreeGlintcoinsData Offer(Manager manager) => new()
    {
        IsWatchVideoCreditsAllowed = WhyNot(manager) == "", WatchVideoCreditsDisabledReason = WhyNot(manager), WatchVideoCredits = Glintcoins,
    };

    string WhyNot(Manager manager) =>
        Reputations.LevelOf(manager) < Level ? $"Sponsors look for managers of level {Level} and above."
        : SeenToday(manager) >= ClipsADay ? $"You have seen all {ClipsADay} clips of today. New ones come tomorrow!"
        : "";

    int SeenToday(Manager manager) => world.Deeds.Today(manager).Of(Deeds.SponsorsClip);

    public string Pay(Manager manager)
    {
        Refusal.ThrowIf(WhyNot(manager));
        world.Deeds.Note(manager, Deeds.SponsorsClip);
        world.Bank.PayGlintcoins(manager, Glintcoins, "A sponsor's clip");
        return $"{Quantity.Of(Glintcoins, "Glintcoin")} from our sponsor!";
    }
}

sealed partial class World
{
    public Sponsors Sponsors => field ??= Part<Sponsors>();
}
