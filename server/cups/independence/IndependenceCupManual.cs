namespace Vantrel.Server;

sealed class IndependenceCupManual() : ManualSection(36, "The Independence Cup", "independence_cup", place: 94,
    ("How does it work?",
     "In the second half of each season. You play in a group of four first: its winner goes on to the knockouts, where a tie counts for the home "
     + "side. Every day brings a match, which is over as soon as it begins. You can watch it afterwards."),
    ("What are the tickets for?",
     $"Each is a team of its own, in a draw of its own. You can have {IndependenceCup.Tickets}, for {IndependenceCup.Fee} Glintcoins each. "
     + "The more you have, the better your chances."),
    ("What does a boost do?",
     "The same as in the Challenger Cup. Here you can change it between matches, for each team."),
    ("What can I win?",
     "The winner gets money and reputation, and the other club of the final half of the money. The higher your division, the more. "
     + "However many teams you have, you are paid for the best of them."));
