namespace Vantrel.Server;

sealed class PlayerManual() : ManualSection(ManualTopic.Players, "Players", "players", place: 97,
    ("What do the colours of the stars mean?",
     "Ten golden stars fill the row. Whoever has more gets better ones, which take their places one by one: red stars, then blue ones, golden crowns, and "
         + "red crowns up to 50. So 21 is one blue star before nine red ones."),
    ("Why does a player have fewer stars than yesterday?",
     "Form and fitness change what his skills are worth. Matches make players tired, and every day of rest brings some fitness back. Runs and wickets bring "
         + "form."),
    ("How do players develop?",
     "Each match teaches them something, the young most, and brings experience, which adds to all their stars; the captain gains the most. From the age of "
         + $"{SkillPoints.DeclineAge} on players lose their skills, more every year, and soon no training makes up for it. At {Careers.MaxRetirementAge} they "
         + "retire. A junior of your club's school takes their place."),
    ("What does the time machine do?",
     "It takes a part of a player's youth, and Glintcoins, for a higher level in one skill. The higher the level, the more of both; what he has learned of "
         + "it already costs nothing. Press \"Improve\" on his page. It opens when you have come up to Division VII."),
    ("What are traits?",
     "Moments of a match of 20 overs in which a player is better than usual: the first overs, say, or a chase. He learns them at the elite academy, "
         + $"{Trait.Levels} levels each, and his experience decides how many. A level takes a week or two, and he misses seven league matches a week; "
         + "Glintcoins and money bring him back at once. Your first two weeks are free. Other clubs send their players, too. When a trait has decided a "
         + "ball, the commentary says so."),
    ("What else can I change about a player?",
     $"A new player can be given a name of your choice for {PlayerEndpoints.DaysToRename} league matches, and each can move to another home "
         + "region once. Members choose numbers and colours, too."));
