namespace Vantrel.Server;

sealed class GlintcoinsManual() : ManualSection(ManualTopic.Glintcoins, "Glintcoins", "glintcoins", place: 210,
    ("How do I get Glintcoins?",
     $"Win five-over matches: each of the first {Ladder.RewardedWins} a day on the ladder earns some, and the pool's mega rewards up to "
         + $"{FiveOverPool.Day.MegaRewards.Sum(reward => reward.Glintcoins)} a day, or {FiveOverPool.Week.MegaRewards.Sum(reward => reward.Glintcoins)} "
         + $"a week for newcomers. "
         + $"Conquering a country on the world tour earns {WorldTour.GlintcoinsPerCountry}, and every achievement pays. Daily goals, victory kits, full "
         + "preparation for a match, the shop's free kit, "
         + "playing several days in a row and your first friends earn a few more."),
    ("Can I get some right now?",
     $"From level {Sponsors.MinLevel}, \"Free\" at home shows some more ways. Our sponsor pays for up to {Sponsors.ClipsPerDay} clips a day."));
