namespace Vantrel.Server;

sealed class TournamentManual() : ManualSection(ManualTopic.Tournaments, "Tournaments", "tournaments", place: 91,
    ("What is a tournament?",
     "Eight clubs and three rounds: whoever loses is out. A tie goes to the home side."),
    ("Which one can I enter?",
     $"From manager level {Reputations.LevelOf(Feature.Tournaments)} on, the one for your division, or for a higher one. Until the draw you can change over. "
     + "You play in one at a time, unless other people are in the next."),
    ("What can I win?",
     "Club money, up to a limit for each season. Nobody leaves without some."),
    ("What are the special cups?",
     "They bring coach cards in one half of the season, jerseys in the other. Most runs or hundreds in them bring an epic jersey, too."),
    ("Who plays for me?",
     "Your cup side, or else your usual one. Nobody gets tired."),
    ("Can my friends come along?",
     $"Invite them until the draw. Who names you there gives you {Quantity.Of(TournamentInvitations.Reward, "Glintcoin")} of their fee."),
    ("When are the matches?",
     "Between two league matches. They wait for the playoffs, but not for the qualifiers."));
