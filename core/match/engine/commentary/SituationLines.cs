namespace Vantrel.Core;

/// <summary>Commentary on what a ball means for the match. It follows the line that describes the ball.</summary>
static class SituationLines
{
    public static readonly string[]
        // after a wicket
        Collapse =
        [
            "{count} wickets in {balls} balls: this is a collapse.", "From calm to panic in {balls} balls.", "Who is padded up? {count} gone in no time.",
            "It's raining wickets.", "Nobody stays with anybody now.",
        ],
        HatTrick =
        [
            "A hat-trick! {bowler} disappears under his team.", "Three in three! A hat-trick for {bowler}!",
            "Hat-trick! He'll tell his children about this over.",
        ],
        OnHatTrick =
        [
            "Two in two: {bowler} is on a hat-trick!", "Who dares to face the next one?", "And everybody comes in close: the hat-trick is on.",
            "{bowler} has the ball, and a hat-trick in sight.",
        ],
        ThirdWicket =
        [
            "That's three for {bowler}.", "{bowler} has three, and wants more.", "His third! This is {bowler}'s day.",
            "Three to his name, and {bowler} can't stop grinning.",
        ],
        EndOfStand =
        [
            "A stand of {stand} is over.", "They had put on {stand}.", "At last: {stand} runs for this wicket.", "That pair had made {stand}.",
            "The partnership ends at {stand}.",
        ],
        WicketInCloseChase =
        [
            "And the chase wobbles.", "Now it's anybody's match.", "The fielders smell it.", "That may be the match.", "Suddenly the target looks far away.",
            "The whole ground holds its breath.",
        ],
        FirstBall = ["First ball!", "One ball, one long walk.", "He had only just taken guard.", "Hello, and goodbye."],
        Duck = ["Without a run.", "Nothing to show for it.", "He takes a nought home."],
        FineInnings =
        [
            "{runs} fine runs, and the ground stands up for him.", "He takes {runs} with him, and long applause.", "{runs}! It took something to end that.",
            "What a hand that was: {runs}.",
        ],
        TwoQuickly = ["Two in {balls} balls.", "One brings two, they say.", "And they had hardly sat down.", "{bowler} and company are all over them."],
        Gone =
        [
            "{batsman} goes for {runs}.", "{runs}, and {batsman} has to leave.", "{batsman} leaves with {runs}.", "{runs} from {batsman}, no more.",
            "That was {batsman}, for {runs}.", "{batsman} made {runs}.", "{runs} is all that {batsman} gets today.", "End of {batsman}, on {runs}.",
            "Off walks {batsman}, {runs} to his name.", "{batsman} had {runs}.",
        ],

        // after a boundary
        WinningHit = ["And that wins it!", "Match over, and how!", "That's it! They have done it!", "What a way to finish!"],
        ThreeInARow = ["{count} in a row!", "Can anybody stop this?", "{bowler} wants to be somewhere else.", "And again, and again!"],
        TwoInARow =
        [
            "Two in a row.", "And again!", "Twice in two balls.", "{bowler} scratches his head.", "That makes two.", "He has got a taste for it.",
            "Same again, please.",
        ],
        DearOver =
        [
            "{over} off the over!", "An over to forget for {bowler}.", "{over} off this one: the captain has a word.",
            "That's {over} in this one alone.",
        ],
        Drought =
        [
            "The first in {balls} balls.", "At last!", "How they needed that.", "That breaks the spell.", "The crowd had nearly forgotten what it looks like.",
        ],
        NearFifty = ["{runs} now, and the crowd can count.", "{runs}. Nerves?", "He has {runs}, and knows it.", "A milestone is one blow away."],
        Stand =
        [
            "{stand} together: this pair is growing.", "The stand is worth {stand} now.", "{batsman} and {mate} have put on {stand}.",
            "{stand} for this wicket, and no end in sight.",
        ],
        ChaseInSight =
        [
            "They can see the line from here.", "The sums look easy now.", "That takes the weight off.", "The chase has turned.", "Smiles in the dugout.",
        ],
        ChaseIsOn = ["Don't go home yet.", "The chase is on!", "Is there a twist in this?", "Now they believe it."],

        // after any other ball
        WinningRun = ["And that wins it!", "That's it! They have done it!", "They are home!", "And they run on, into the arms of their team!"],
        OneShort = ["{runs}: one short.", "One more, and he lifts his bat.", "{runs}. The longest single of his day is next."],
        OffTheMark =
        [
            "Off the mark.", "{batsman} is under way.", "His first, and a deep breath.", "That settles him.", "{batsman} has opened his account.",
            "Now he can begin.", "A start for {batsman}.",
        ],
        Pressure =
        [
            "{count} balls without a run.", "{bowler} turns the screw.", "The crowd grows restless.", "Something has to give.",
            "{batsman} looks for a way out.", "No air to breathe.", "{mate} has a word with him.", "Pressure is a fielder too.",
        ],
        Tension =
        [
            "Nobody is sitting any more.", "Every run is gold now.", "Fingernails suffer.", "You could hear a pin drop.", "Who wants it more?",
            "Hearts are racing.", "One mistake will decide it.", "Captains age in minutes like this.",
        ];
}
