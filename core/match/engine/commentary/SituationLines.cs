/*
 * Holds the wording for the match situations that a wicket, a boundary or any other ball can bring
 * about, in that order. The lists carry no conditions, so the caller must know that a situation
 * applies before it takes a line. Words in braces are placeholders, and their meaning can change
 * with the list: {count} is wickets in Collapse, boundaries in ThreeInARow and scoreless balls in
 * Pressure. Several lists can be true of one ball, so the choice between them matters.
 */
namespace Vantrel.Core;

/// <summary>Commentary on what a ball means for the match. It follows the line that describes the ball.</summary>
static class SituationLines
{
    // after a wicket

    public static readonly string[] Collapse =
    [
        "{count} wickets in {balls} balls: this is a collapse.",
        "From calm to panic in {balls} balls.",
        "Who's padded up? {count} gone in no time.",
        "It's raining wickets.",
    ];

    /// <summary>
    /// Needs three wickets in three balls by one bowler. If they are his first three, ThirdWicket
    /// is true as well but says less.
    /// </summary>
    public static readonly string[] HatTrick =
    [
        "A hat-trick! {bowler} disappears under a pile of teammates.",
        "Three in three! A hat-trick for {bowler}!",
        "Hat-trick! He'll tell his children about this one.",
    ];

    /// <summary>
    /// These lines look ahead to the next ball, so they only make sense if the innings goes on
    /// after the wicket.
    /// </summary>
    public static readonly string[] OnHatTrick =
    [
        "Two in two: {bowler} is on a hat-trick!",
        "Who fancies facing the next one?",
        "In come the fielders: the hat-trick is on.",
        "{bowler} has the ball, and a hat-trick in sight.",
    ];

    /// <summary>
    /// The number is written into the text, so the bowler must have exactly three wickets.
    /// </summary>
    public static readonly string[] ThirdWicket =
    [
        "That's three for {bowler}.",
        "{bowler} has three, and wants more.",
        "His third! This is {bowler}'s day.",
        "Three to his name, and {bowler} can't stop grinning.",
    ];

    /// <summary>
    /// Each line needs {stand}, the runs of the partnership that has just ended: 84 gives "They had
    /// put on 84." For an unbroken one there is Stand.
    /// </summary>
    public static readonly string[] EndOfStand =
    [
        "So ends a stand of {stand}.",
        "They had put on {stand}.",
        "At last: a stand of {stand} is broken.",
        "That pair had added {stand}.",
        "The partnership ends at {stand}.",
    ];

    /// <summary>
    /// Assumes that another batsman is still to come in.
    /// </summary>
    public static readonly string[] WicketInCloseChase =
    [
        "What a moment to lose a wicket.",
        "The next man puts on his gloves with shaking hands.",
        "The fielders smell blood.",
        "Just when it mattered.",
        "The whole ground holds its breath.",
    ];

    /// <summary>
    /// This is the batsman's own first ball, not that of the innings. If he made nothing, Duck fits
    /// too.
    /// </summary>
    public static readonly string[] FirstBall =
    [
        "First ball!",
        "One ball, one long walk.",
        "He'd only just taken guard.",
        "Hello, and goodbye.",
    ];

    /// <summary>
    /// Has no placeholder, so the score of 0 is never printed as a number, as it would be with
    /// Gone.
    /// </summary>
    public static readonly string[] Duck = ["Out for a duck.", "Nothing to show for it.", "A duck for his troubles."];

    public static readonly string[] FineInnings =
    [
        "{runs} fine runs, and the crowd rises to him.",
        "Applause all the way back for his {runs}.",
        "{runs}! He took some getting out.",
        "What a hand that was: {runs}.",
    ];

    /// <summary>
    /// The wickets may belong to different bowlers, as "{bowler} and company" allows. The two is
    /// fixed in the text, whereas Collapse takes its number from {count}.
    /// </summary>
    public static readonly string[] TwoQuickly =
    [
        "Two in {balls} balls.",
        "One brings two, they say.",
        "The cheers had hardly died down.",
        "{bowler} and company are all over them.",
    ];

    /// <summary>
    /// Each line states just the name and the score, so it holds for any dismissal. That makes this
    /// list the fallback when nothing more special can be said.
    /// </summary>
    public static readonly string[] Gone =
    [
        "{batsman} goes for {runs}.",
        "{runs}, and {batsman} has to go.",
        "{batsman} departs for {runs}.",
        "{runs} from {batsman}, no more.",
        "That's {batsman} out for {runs}.",
        "{batsman} made {runs}.",
        "{batsman} falls for {runs}.",
        "Off walks {batsman}, {runs} to his name.",
        "{batsman} had {runs}.",
    ];

    // after a boundary

    public static readonly string[] WinningHit =
    [
        "And that wins it!",
        "Match over, and how!",
        "That's it! They've done it!",
        "What a way to finish!",
    ];

    /// <summary>
    /// {count} lets the list serve longer runs too: a fourth boundary gives "4 in a row!"
    /// </summary>
    public static readonly string[] ThreeInARow =
    [
        "{count} in a row!",
        "Can anybody stop this?",
        "{bowler} would rather be elsewhere.",
        "And again, and again!",
    ];

    /// <summary>
    /// Only for exactly two, since the text spells the number out.
    /// </summary>
    public static readonly string[] TwoInARow =
    [
        "Two in a row.",
        "And again!",
        "Twice in two balls.",
        "{bowler} scratches his head.",
        "That's two on the trot.",
        "He's got a taste for it.",
        "Same again, please.",
    ];

    /// <summary>
    /// {over} is the runs taken off the over, not its number: 17 gives "17 off the over!"
    /// </summary>
    public static readonly string[] DearOver =
    [
        "{over} off the over!",
        "An over to forget for {bowler}.",
        "{over} off this one: the captain has a word.",
        "That's {over} off this over.",
    ];

    /// <summary>
    /// {balls} counts the balls it took to get this boundary. No line says whether it was a four or
    /// a six.
    /// </summary>
    public static readonly string[] Drought =
    [
        "The first in {balls} balls.",
        "At last!",
        "How they needed that.",
        "That breaks the spell.",
        "The crowd had nearly forgotten what one looks like.",
    ];

    /// <summary>
    /// {runs} must include the boundary just hit. "One blow away" means at most six short, so 44 to
    /// 49 for a fifty. No line names the milestone, so the text would also suit a hundred.
    /// </summary>
    public static readonly string[] NearFifty =
    [
        "{runs} now, and the crowd is counting.",
        "{runs}. Nerves?",
        "He's on {runs}, and knows it.",
        "A milestone is one blow away.",
    ];

    /// <summary>
    /// The partnership must be unbroken. {mate} is the partner of {batsman}, and {stand} is what
    /// the two have added together.
    /// </summary>
    public static readonly string[] Stand =
    [
        "{stand} runs together, and counting.",
        "The stand is worth {stand} now.",
        "{batsman} and {mate} have put on {stand}.",
        "{stand} for this wicket, and no end in sight.",
    ];

    /// <summary>
    /// "A run a ball will do" is true only if the runs needed don't exceed the balls left: 20 off
    /// 24 fits, 30 off 24 doesn't.
    /// </summary>
    public static readonly string[] ChaseInSight =
    [
        "They can see the finish from here.",
        "The sums look easy now.",
        "That takes the heat off.",
        "A run a ball will do now.",
        "Smiles in the dugout.",
    ];

    /// <summary>
    /// For a chase that had looked lost: the lines promise hope, not a likely win, as ChaseInSight
    /// does.
    /// </summary>
    public static readonly string[] ChaseIsOn =
    [
        "Don't go home yet.",
        "This isn't over yet.",
        "Is there a twist coming?",
        "Now they believe.",
    ];

    // after any other ball

    public static readonly string[] WinningRun =
    [
        "And that wins it!",
        "That's it! They've done it!",
        "They're home!",
        "And off they run, into the arms of their team!",
    ];

    /// <summary>
    /// {runs} is a score one below a milestone, such as 49 or 99.
    /// </summary>
    public static readonly string[] OneShort =
    [
        "{runs}: one short.",
        "One more, and he raises his bat.",
        "{runs}. The next single is the hardest.",
    ];

    /// <summary>
    /// The batsman must have had no runs before this ball and have some now, or "No duck for him
    /// today" would be false.
    /// </summary>
    public static readonly string[] OffTheMark =
    [
        "Off the mark.",
        "{batsman} is under way.",
        "No duck for him today.",
        "That gets him going.",
        "{batsman} has opened his account.",
        "And he's away.",
        "{batsman} is up and running.",
    ];

    /// <summary>
    /// Here {count} is the number of balls in a row without a run.
    /// </summary>
    public static readonly string[] Pressure =
    [
        "{count} balls without a run.",
        "{bowler} turns the screw.",
        "The crowd grows restless.",
        "Something has to give.",
        "{batsman} looks for a way out.",
        "No room to breathe.",
        "{mate} has a word with him.",
        "Dot balls bring wickets.",
    ];

    /// <summary>
    /// Takes no side and has no placeholders, so it needs no facts beyond a close finish.
    /// </summary>
    public static readonly string[] Tension =
    [
        "Nobody is sitting down now.",
        "Runs are like gold dust now.",
        "No fingernails left.",
        "You could hear a pin drop.",
        "Who wants it more?",
        "Hearts are racing.",
        "One mistake will decide it.",
        "This is how captains go grey.",
    ];
}
