namespace Vantrel.Server;

sealed class GlintcoinsManual() : ManualSection(ManualTopic.Glintcoins, "Glintcoins", "glintcoins", place: 210,
    ("How do I get Glintcoins?",
     $"Win five-over matches: each of the first {Ladder.RewardedWins} a day on the ladder brings some, and the mega rewards of the pool up to "
         + $"{FiveOverPool.Day.MegaRewards.Sum(reward => reward.Glintcoins)} a day, or {FiveOverPool.Week.MegaRewards.Sum(reward => reward.Glintcoins)} "
         + $"a week for newcomers. "
         + $"A conquered country of the world tour brings {WorldTour.GlintcoinsPerCountry}, and every achievement pays. Daily goals, victory kits, a full "
         + "preparation for a match, the shop's free kit, "
         + "several days in a row and your first friends bring a few more."),
    ("Can I get some right now?",
     $"From level {Sponsors.MinLevel} on, \"Free\" at home shows some more ways. Our sponsor pays for up to {Sponsors.ClipsPerDay} clips a day."));
