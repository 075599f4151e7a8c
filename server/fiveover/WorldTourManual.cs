namespace Vantrel.Server;

sealed class WorldTourManual() : ManualSection(ManualTopic.WorldTour, "The world tour", "world_tour", place: 40,
    ("Where do I find it?",
     $"In the menu, under \"World tour\". You play five-over matches against teams waiting for you in {TourTeam.Countries} countries."),
    ("How do I get further?",
     $"Beat a team to open the next one, and the last of {TourTeam.TeamsPerCountry} to open the next country. If a team is too strong, train and come back: it "
         + "doesn't improve while you are weaker. Only once you have left it behind does it find better players."),
    ("Why is half the match over when I arrive?",
     "In the first country, some teams start before you get there. Your players have played the first innings without you; the scorecard shows how. "
         + "You take over for the second, and chase their score or defend yours."),
    ("What do I get for stars?",
     "Every win earns at least one star, and what the others take is shown beside the team. Each star pays once, and conquering a country earns you "
         + $"{WorldTour.GlintcoinsPerCountry} Glintcoins and a coach card."),
    ("How do I win the third star?",
     "Play for what it asks: above the ground you see what you can still win. Where you decide every ball, both sides make fewer runs and lose fewer "
         + "wickets. To take many wickets, leave the switch off and "
         + "bowl boldly: that wins fewer matches, but you can come back as often as you like."));
