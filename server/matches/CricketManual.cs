namespace Vantrel.Server;

sealed class CricketManual() : ManualSection(ManualTopic.Cricket, "Cricket in a minute", "rules", place: 10,
    ("What is it all about?",
     """
     One side bats and makes runs, the other one bowls and fetches the ball. Then they change. Whoever has made more runs has won.

     Over: six balls by one bowler. In a five-over match each side has six players and five overs to bat, in the league eleven and twenty.

     Run: both batsmen change ends while the ball is fetched. Boundary: it gets to the rope, which is four runs, or six if it flies there.

     Wicket: a batsman is out, and the next one comes in. The last one can't bat alone, so five wickets end an innings of six.

     Bowled: the ball hits the wicket behind him. Caught: a fielder has his shot before it touches the ground.

     LBW: his leg stopped a ball that would have hit the wicket.

     Stumped: he came out to a ball that spun past his bat, and the keeper broke his wicket before he was back.

     Openers: the two who bat first. On strike: the one who faces the ball. After one run, or three, it is the other one.

     68/1: a side has 68 runs, and has lost one wicket. 40* (27): a batsman has 40 runs from 27 balls, and isn't out.

     3-7: a bowler has taken three wickets, for 7 runs.
     """));
