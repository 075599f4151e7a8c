namespace Vantrel.Server;

sealed class PlayerManual() : ManualSection(ManualTopic.Players, "Players", "players", place: 97,
    ("What do the colours of the stars mean?",
     "Ten golden stars fill the row. After that, better ones replace them one by one: red stars, then blue ones, golden crowns, and red crowns up to 50. So 21 "
         + "is one blue star and nine red ones."),
    ("Why does a player have fewer stars than yesterday?",
     "Form and fitness affect what his skills are worth. Matches tire players, and each day's rest restores some fitness. Runs and wickets improve form."),
    ("How do players develop?",
     "Each match teaches them something, the young ones most, and gives them experience, which adds to all their stars; the captain gains the most. From age "
         + $"{SkillPoints.DeclineAge}, players lose skill, more every year, and soon no training makes up for it. At {Careers.MaxRetirementAge} they retire. A "
         + "junior from your club's school takes their place."),
    ("What does the time machine do?",
     "It trades some of a player's youth, and Glintcoins, for a higher level in one skill. The higher the level, the more of both, but what he has already "
         + "learned costs nothing. Press \"Improve\" on his page. It opens once you reach Division VII."),
    ("What are traits?",
     $"Moments in a 20-over match when a player is better than usual: the first overs, say, or a chase. He learns them at the elite academy, {Trait.Levels} "
         + "levels each, and his experience decides how many. A level takes a week or two, and he misses seven league matches a week; Glintcoins and money "
         + "bring him back at once. Your first two weeks are free. Other clubs send their players, too. When a trait decides a ball, the commentary says so."),
    ("What else can I change about a player?",
     $"You can rename a player in his first {PlayerEndpoints.DaysToRename} league matches with you, and move each to another home region once. Members can "
         + "choose numbers and colours, too."));
