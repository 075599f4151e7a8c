namespace Vantrel.Server;

sealed class GlintcoinsManual() : ManualSection(20, "Glintcoins", "glintcoins", place: 210,
    ("How do I get Glintcoins?",
     "From some daily tasks, from victory kits, from the free kit that the shop has every day, for playing several days in a row, and for your first friends."),
    ("Can I get some right now?",
     $"From level {Sponsors.Level} on, \"Free\" at home shows all ways. Our sponsor pays for up to {Sponsors.ClipsADay} of his clips a day."));
