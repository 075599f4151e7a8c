namespace Vantrel.Server;

sealed class WorldTourManual() : ManualSection(ManualTopic.WorldTour, "The world tour", "world_tour", place: 40,
    ("Where do I find it?",
     $"In the menu, under \"World tour\". You play for five overs against teams that wait for you in {TourTeam.Countries} countries."),
    ("How do I get further?",
     $"Each team opens the next one, and the last of {TourTeam.TeamsPerCountry} the next country. If a team is too strong, train and come back: it "
         + "doesn't get better while you are weaker. Only against a club that has left it behind, it finds better players."),
    ("Why is half of a match over when I come?",
     "In the first country, some teams begin before you are there. Your players have been through the first innings without you; the scorecard tells how. "
         + "You take over for the second, and chase their score or defend yours."),
    ("What do the stars bring?",
     "Every win brings at least one star, and what the others ask for stands beside the team. Each star pays once, and whoever conquers a country gets "
         + $"{WorldTour.GlintcoinsPerCountry} Glintcoins and a coach card."),
    ("How do I win the third star?",
     "Play for what it asks: over the ground you read what you can still win. Where you decide every ball, both sides make fewer runs and lose fewer "
         + "wickets. To take many wickets, leave the switch off and "
         + "bowl boldly: that wins fewer matches, but you can come back as often as you like."));
