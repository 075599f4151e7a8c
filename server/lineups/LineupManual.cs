namespace Vantrel.Server;

sealed class LineupManual() : ManualSection(ManualTopic.Lineups, "Line-ups", "line_ups", place: 96,
    ("How do I set my line-up?",
     "In three steps: who plays, how your side bats, and who bowls which over. A line-up for a league match is kept for "
         + "the others too, until you change it. One for a cup match or a friendly counts only there, unless you say otherwise when you save it."),
    ("Can I keep more than one line-up?",
     "Members can: the usual side, one for green pitches, one for crumbling ones, and one for cups. Each plays where "
         + "it belongs, unless you have set a line-up for that match alone. \"Load\" brings back any of them."),
    ("Why are there two orders?",
     "Your side may bat first or second. What suits setting a target doesn't always suit chasing one, so each innings has its own order. As long "
         + "as they match, what you change in the first counts for both; \"Copy\" makes them match again.\n\n"
         + "Leave a chase to your batsmen: on \"As needed\", they get bolder with wickets in hand, and calmer when few are left."),
    ("Does it matter who bats together?",
     "A little. With a left- and a right-hander in, bowlers have to keep changing their line: it costs them "
         + $"{MatchSimulation.LeftRightPenalty}% of their stars."),
    ("Who can bowl?",
     $"Everybody but the keeper, up to {LineupRules.MaxBowlerOvers} overs each, and never two in a row. "
         + $"The new ball helps seam for {MatchInnings.NewBallOvers} "
         + "overs, and hurts spin. Drag a bowler down to give him every over he can have, or press the button that counts the free ones to have them "
         + "shared out. An arrow beside a ball says he is better or worse in that over; rest the mouse on it to read why."),
    ("What are all-rounders worth?",
     "More than they seem. Everybody bats, so a bowler who bats well can win more matches than a better one who can't. When your assistant chooses who "
         + $"bowls, she adds {100 * AutoLineup.BowlerBattingWeight:0}% of their batting stars to their bowling stars."),
    ("What does the pitch do?",
     "The top of the page shows its kind. Spin is worth more on a crumbling pitch, seam on a green one. Press it to see how much.\n\n"
         + "The percentages are for the whole match: seam gets twice as much in the first innings and nothing in the second, when the grass is gone. With "
         + "spin it is the other way round, as cracks take time to open. So bowl first on a green pitch, and bat first on a crumbling one. "
         + "A side you keep for other matches does so anyway.\n\n"
         + $"Every pitch wears: all bowlers in the second innings get {MatchSimulation.WornPitchBonus}% more. That makes up for only part of what a side "
         + "gains by knowing its target: so bowl first on other pitches, too, if you can.\n\n"
         + $"Until manager level {Aggression.ExtremesLevel} your batsmen can't slog when setting a target, but in a chase they will if needed: bowl first "
         + "until then."),
    ("What does the keeper do?",
     "He catches edges, and stops what gets past the bat. A poor one drops a lot of catches."),
    ("What if one of my players leaves, or is at the academy?",
     "Somebody from your bench steps in and takes over his tasks. Your plan stays as it is, and applies again when he's back."));
