namespace Vantrel.Server;

sealed class TournamentManual() : ManualSection(ManualPart.Tournaments, "Tournaments", "tournaments", place: 91,
    ("What is a tournament?",
     $"{Tournaments.Clubs} clubs, three rounds, and whoever loses is out. A tie goes to the home side, which is the weaker one. "
     + "A new one is drawn every quarter of an hour. You play in one at a time, but where other people are in it you can always come along."),
    ("Which one can I enter?",
     $"Each is for clubs of about the same divisions: {string.Join(", ", TournamentTier.All.Select(tier => $"the {tier.Name} for {tier.Divisions}"))}. "
     + "You may try one for higher divisions, too. "
     + $"They open at manager level {Reputations.LevelOf(Feature.Tournaments)}. Until the draw you can change over to another one, and have your fee back."),
    ("What can I win?",
     "Club money: the winner gets most, but nobody leaves without some. "
     + "There is a limit for each season, which grows with your division. The page of the tournaments shows how far you are."),
    ("What are the special cups?",
     "The Coach Cup brings coach cards, the Jersey Cup points for jerseys. Each has half of the season. "
     + "Whoever has made most runs or hundreds in them when it ends gets an epic jersey for his youth scout."),
    ("Who plays for me?",
     "The side that you keep for cups, or else your usual one. You can set a line-up for each match, as in the league. Nobody gets tired."),
    ("Can my friends come along?",
     "Invite them from the page of your tournament, or from their club's page, until the draw. Computer managers take the free places. "
     + "When somebody has asked you, name him on the page of the tournament: "
     + $"that brings him {Quantity.Of(TournamentInvitations.Reward, "Glintcoin")} of your fee."),
    ("When are the matches?",
     "Between two league matches. A round waits if your league's playoffs come in between. The qualifiers leave no time: there it goes on beside them."));
