namespace Vantrel.Server;

sealed class LeagueManual() : ManualSection(2, "The league", "the_league", place: 60,
    ("How do I join a league?",
     $"Press \"Join a league\" at home. {Qualifiers.Clubs} new clubs play each other twice there, two matches a day of the world, and the best {Qualifiers.Risers(1)} go up to Division VIII. Its best {Qualifiers.Risers(2)} reach Division VII, the lowest of the seven where all other clubs play. Who misses it has another try at once."),
    ("My server didn't answer when I founded my club. What now?",
     "Play on: your own machine stands in for it. When your server is back, join a league. Your club moves there with all that it has and all that you have done. On a server that sells no Glintcoins, what they can buy counts only as far as first days bring it. Your friends and messages, and the books of past matches, stay behind."),
    ("Who are the all-stars?",
     "The best eleven of a league by what they have done this season. They are chosen anew after each match, and you can try your team against them."),
    ("When are league matches played?",
     $"Every quarter of an hour. {Pyramid.ClubsOfALeague} clubs play each other twice, {2 * (Pyramid.ClubsOfALeague - 1)} rounds in all. The world waits while nobody plays, so you miss nothing."),
    ("What are the playoffs?",
     $"When all rounds are played, the best {Playoffs.Clubs} of the table play for the cup of their league. The first two may lose once: the loser of their match meets the winner of the other two for the last place in the final."),
    ("How is the table made?",
     "A win brings two points, a tie one. Clubs that are level are ordered by their run rate."),
    ("How do I get into a higher division?",
     $"Be first in the table, or win the cup: both go up when the season is over. Where more places are free, the other clubs of the playoffs come along. The last {Pyramid.Movers} of each league go down, but for those of Division VII."),
    ("What is a victory kit?",
     "Every league win brings one, with coach cards, money and sometimes a Glintcoin. It waits for you at home until the next match has been played."));
