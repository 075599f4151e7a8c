namespace Vantrel.Server;

sealed class IndependenceCupManual() : ManualSection(ManualTopic.IndependenceCup, "The Independence Cup", "independence_cup", place: 94,
    ("How does it work?",
     "It is played in the second half of each season. You begin in a group of four: its winner goes on to the knockouts, where a tie goes to the home "
     + "side. You play once between two league matches. A match is over as soon as it begins, and you can watch it afterwards."),
    ("What are the tickets for?",
     $"Each is a team of its own, in a draw of its own. You can have {IndependenceCup.MaxTickets}, for {Quantity.Of(IndependenceCup.Fee, "Glintcoin")} each. "
     + "The more you have, the better your chances."),
    ("What does a boost do?",
     "The same as in the Challenger Cup. Here you can change it between matches, for each team. The first one you choose lifts all your teams."),
    ("What can I win?",
     "The winner gets money and reputation, the runner-up half the money, and the last eight a little. The higher your division, the more. "
     + "However many teams you have, you're paid for the best of them."));
