namespace Vantrel.Server;

sealed class LineupManual() : ManualSection(ManualTopic.Lineups, "Line-ups", "line_ups", place: 96,
    ("How do I set my line-up?",
     "In three steps: who plays, how your side bats, and who bowls which over. A line-up for a league match is kept for "
         + "the others too, until you change it. One for a cup match or a friendly plays there alone, unless you say otherwise when you save it."),
    ("Can I keep more than one line-up?",
     "Members can: beside the usual side, one for green pitches, one for crumbling ones, and one for cups. Each plays by itself where "
         + "it belongs, unless you have set a line-up for that match alone. \"Load\" brings back any of them."),
    ("Why are there two orders?",
     "Your side may bat first or second. What is right to set a target isn't always right to chase one, so each innings has an order of its own. As long "
         + "as they are alike, what you change in the first counts for both; \"Copy\" makes them alike again.\n\n"
         + "A chase can be left to your batsmen: \"As needed\" they get bolder while wickets are left, and calmer when few are."),
    ("Does it matter who bats together?",
     "A little. While a left- and a right-hander are in, bowlers have to change their line again and again: it costs them "
         + $"{MatchSimulation.LeftRightPenalty}% of their stars."),
    ("Who may bowl?",
     $"Everybody but the keeper, up to {LineupRules.MaxBowlerOvers} overs each, and never two in a row. The new ball helps seam for {MatchInning.NewBallOvers} "
         + "overs, and hurts spin. Drag down a bowler to give him every over that he may have, or press the button that counts the free ones, and have them "
         + "shared out. An arrow beside a ball says that the over makes him better or worse; rest the mouse on it to read why."),
    ("What are all-rounders worth?",
     "More than it seems. Everybody bats, so a bowler who bats well can win more matches than a better one who can't. When your assistant chooses who "
         + $"bowls, she adds {100 * AutoLineup.BowlerBattingWeight:0}% of their batting stars to those for bowling."),
    ("What does the pitch do?",
     "You see its kind at the top of the page. On a crumbling pitch spin is worth more, on a green one seam. Press it to read how much.\n\n"
         + "Its percents are those of the whole match: seam has twice as much in the first innings and nothing in the second, when the grass is gone. With "
         + "spin it is the other way round, as cracks have to open. So bowl first on a green pitch, and bat first on a crumbling one. "
         + "A side that you keep for other matches does so by itself.\n\n"
         + $"Every pitch wears: all bowlers of the second innings get {MatchSimulation.WornPitchBonus}% more. That makes up for only a part of what a side "
         + "gains by knowing its target: on the other pitches, too, bowl first if you can.\n\n"
         + $"Until manager level {Aggression.ExtremesLevel} your batsmen can't slog when they set a target, but in a chase they do so when needed: bowl first "
         + "until then."),
    ("What does the keeper do?",
     "He catches what is edged to him, and stops what gets past the bat. Whoever keeps badly drops many a batsman."),
    ("What if one of my players leaves, or is at the academy?",
     "Somebody from your bench steps in and takes over his tasks. Your plan stays as it is, and holds again when he is back."));
