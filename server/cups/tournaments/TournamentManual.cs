namespace Vantrel.Server;

sealed class TournamentManual() : ManualSection(ManualTopic.Tournaments, "Tournaments", "tournaments", place: 91,
    ("What is a tournament?",
     "Eight clubs and three rounds: lose and you're out. A tie goes to the home side."),
    ("Which one can I enter?",
     $"From manager level {Reputations.LevelOf(Feature.Tournaments)}, the one for your division, or a higher one. Until the draw you can switch. "
     + "You play in one at a time, unless the next has other people in it."),
    ("What can I win?",
     "Club money, up to a limit for each season. Nobody leaves empty-handed."),
    ("What are the special cups?",
     "You win coach cards in one half of the season, jerseys in the other. The most runs or hundreds earn an epic jersey, too."),
    ("Who plays for me?",
     "Your cup side, or else your usual one. Nobody gets tired."),
    ("Can my friends come along?",
     $"Invite them until the draw. If they name you there, you get {Quantity.Of(TournamentInvitations.Reward, "Glintcoin")} of their fee."),
    ("When are the matches?",
     "Between two league matches. They wait for the playoffs, but not for the qualifiers."));
