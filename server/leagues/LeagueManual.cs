namespace Vantrel.Server;

sealed class LeagueManual() : ManualSection(ManualTopic.League, "The league", "the_league", place: 60,
    ("How do I join a league?",
     $"""
     Press "Join a league" at home. It takes three steps:

     Qualifiers: {Qualifiers.ClubCount} new clubs, and a match every seven and a half minutes. The best {ClubRules.PromotedCount(1)} go up.

     Division VIII: {Qualifiers.ClubCount} clubs again, and a match every quarter of an hour. The best {ClubRules.PromotedCount(2)} go up.

     Division VII: the lowest of the seven where all other clubs play.

     If you miss a step, you try again at once.
     """),
    ("My server didn't answer when I founded my club. What now?",
     "Play on: your own machine stands in for it. When your server is back, join a league. Your club moves there with all that it has and all that you have "
         + "done. If that server sells no Glintcoins, it takes over only as many as a club can earn in its first days, and as much of what they buy. Your "
         + "friends and messages, and the books of past matches, stay behind."),
    ("I have a club on my own machine. Can it play on a friend's server?",
     "Yes. Start the game with that server, and press \"Bring my club\" on the first page. Your club begins in the qualifiers there, and what comes along "
         + "is the same as above. Until it has come up to leagues that pay as well, it gives its players no more than others there, and your old "
         + "sponsors pay the rest. The club on your machine stays as it is."),
    ("Who are the all-stars?",
     "The best eleven of a league by what they have done this season. They are chosen again after each match, and you can try your team against them."),
    ("When are league matches played?",
     $"Every quarter of an hour. {Pyramid.ClubsPerLeague} clubs play each other twice, {2 * (Pyramid.ClubsPerLeague - 1)} rounds in all; newcomers play "
         + $"{2 * (Qualifiers.ClubCount - 1)}. A league on a server goes on while you are away, with the line-up that you have left, until "
         + "nobody has come by for a day. One inside your own game waits for you."),
    ("What are the playoffs?",
     $"When all rounds are played, the best {Playoffs.ClubCount} of the table play for the cup of their league. The first two may lose once: the loser "
         + $"of their "
         + $"match meets the winner of the other two for the last place in the final. {Playoffs.TieRule}. "
         + $"In Division {Format.Roman(Pyramid.Divisions)} the cup brings {Format.Money(Prizes.OfACup(Pyramid.Divisions))}, in higher ones more."),
    ("How is the table made?",
     "A win brings two points, a tie one. Clubs that are level are ordered by their net run rate: the runs that they make in an over, less those that they "
         + "give away."),
    ("How do I get into a higher division?",
     "Be first in the table, or win the cup: both go up when the season is over. Where more places are free, the other clubs of the playoffs go up, too. "
         + $"The last {Pyramid.Movers} of each league go down, except in Division VII."),
    ("What happens when we go down?",
     "You keep your players, your money and your ground. Wins pay less in a lower division, and some fans get lost. But the clubs there are weaker: come "
         + "first or win the cup, and you go straight back up."),
    ("Can I play in the same league as a friend?",
     $"In Division {Format.Roman(Pyramid.Divisions)}, once a season, and in its first {LeaguePage.SwitchRounds} rounds. Search for your friend's "
         + "league, and press \"Move here\" on its page: you take the lowest place there that no other person has. When there is none, somebody is asked to "
         + "swap with you."),
    ("What is a victory kit?",
     "Every league win brings one, with coach cards, money and sometimes a Glintcoin. It waits for you at home for half an hour, whatever you "
         + "play meanwhile. When you have lost, ask for revenge within that time: if you win that match, you get the kit all the same."));
