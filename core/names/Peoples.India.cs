/*
 * Supplies name data for the peoples of India, so that Gurpreet comes with Sandhu and not with
 * Murugan. Lists of first names that several peoples share are constants, which the entries pass
 * to the People constructor; peoples with first names of their own write them out in place.
 * MuslimWomen and NepaliWomen are declared beside the world's peoples. As constants are fixed at
 * compile time, the entries get them whatever the order in which the static fields are
 * initialised. The lists are plain text, and nothing here splits or checks them.
 */
namespace Vantrel.Core;

// the peoples of India
partial class Peoples
{
    /// <summary>
    /// Thirteen entries share this list, from NorthernHindi to Jammuite, so a change here reaches
    /// peoples as far apart as Marathi and Punjabi. A piece that is continued ends in a comma:
    /// without the one after Pooja, the join would give a single name, PoojaPriya.
    /// </summary>
    const string NorthIndianWomen =
        "Aditi,Ananya,Anjali,Asha,Deepika,Divya,Garima,Isha,Juhi,Kavita,Meera,Neha,Nisha,Pallavi,Pooja,"
        + "Priya,Radhika,Ritu,Shreya,Simran,Sneha,Sunita,Swati,Tanvi,Vidya";
    /// <summary>
    /// Goes to Tamil, Telugu, Kannada and KeralaHindu. KeralaMuslim takes MuslimWomen instead,
    /// because first names have to fit the last names and not the region.
    /// </summary>
    const string SouthIndianWomen =
        "Aishwarya,Anitha,Bhavana,Deepa,Gayathri,Harini,Indira,Janani,Kavya,Lakshmi,Lavanya,Malini,Nandini,"
        + "Padma,Revathi,Sandhya,Sowmya,Sushma,Uma,Vasudha";
    /// <summary>
    /// Goes to Bengali, Odia and Assamese. BengaliHindu, among the world's peoples, doesn't use
    /// this constant but repeats four of its names, so a new spelling of Aparna, say, has to be
    /// made in both places.
    /// </summary>
    const string EasternIndianWomen =
        "Aparna,Bipasha,Chandrima,Debjani,Ipsita,Joyeeta,Madhumita,Mousumi,Nabanita,Paromita,Rituparna,"
        + "Sharmila,Shreyoshi,Sudeshna,Tanushree";
    /// <summary>
    /// Shared by the eight entries from NorthernHindi to Rajasthani. If this became a static
    /// readonly field, it would have to stay above them: static fields are initialised in the order
    /// of the text, and an entry further up would get null.
    /// </summary>
    const string HindiMen =
        "Aman,Ankit,Arjun,Ashish,Ayush,Bhuvan,Chetan,Deepak,Dev,Dhruv,Gaurav,Harsh,Himanshu,Ishan,Kapil,"
        + "Karan,Kunal,Lalit,Manish,Mohit,Mukesh,Naveen,Nikhil,Nitin,Pankaj,Pradeep,Prashant,Rahul,Rajat,"
        + "Rakesh,Ravi,Ritik,Rohan,Sachit,Sandeep,Sanjay,Shubham,Sumit,Tarun,Umesh,Varun,Vikas,Vineet,Vivek,"
        + "Yash";
    /// <summary>
    /// Serves both Marathi and GoanHindu. Omkar and Onkar are separate entries, so a spelling
    /// variant counts as a name of its own.
    /// </summary>
    const string MarathiMen =
        "Abhijit,Aditya,Ajinkya,Akshay,Amey,Amit,Aniket,Atharva,Avinash,Chinmay,Digvijay,Ganesh,Girish,"
        + "Hrishikesh,Kedar,Ketan,Mahesh,Makarand,Mandar,Mayur,Nilesh,Ninad,Omkar,Onkar,Prathamesh,Pushkar,"
        + "Rohit,Sagar,Samir,Sanket,Saurabh,Shreyas,Siddhesh,Soham,Swapnil,Tanmay,Tushar,Vaibhav,Vishal";

    /// <summary>
    /// The first three arguments go by position. Both lists of first names are strings, so the
    /// compiler would not notice if men and women were swapped. WomensLastNames is not set and
    /// therefore takes the value of LastNames.
    /// </summary>
    static readonly People NorthernHindi = new(
        Complexion.Brown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Agarwal,Bansal,Bhardwaj,Chaudhary,Chauhan,Dubey,Gupta,Jain,Kapoor,Kaushik,Khanna,Malik,Mathur,"
            + "Mishra,Nagar,Pandey,Rana,Saini,Saxena,Sharma,Shukla,Singh,Srivastava,Tiwari,Tomar,Tyagi,Verma,"
            + "Yadav"
    );

    /// <summary>
    /// Eight of the fourteen last names are in NorthernHindi too, and the other arguments are the
    /// same. Only six, such as Hooda and Sangwan, tell the two peoples apart.
    /// </summary>
    static readonly People Haryanvi = new(
        Complexion.Brown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Chaudhary,Dagar,Dahiya,Goel,Hooda,Kaushik,Malik,Rana,Saini,Sangwan,Sharma,Sheoran,Singh,Yadav"
    );

    /// <summary>
    /// Complexion is chosen separately from the names, so this entry can be LightBrown and still
    /// share its first names with peoples that are Brown.
    /// </summary>
    static readonly People Himachali = new(
        Complexion.LightBrown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Chauhan,Guleria,Kanwar,Katoch,Negi,Pathania,Rana,Sharma,Thakur,Verma"
    );

    /// <summary>
    /// Chauhan, Negi and Rana are in Himachali as well. Nothing joins the lists of neighbouring
    /// peoples, so a last name must be written into each entry where it should occur.
    /// </summary>
    static readonly People Uttarakhandi = new(
        Complexion.LightBrown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Bhatt,Bisht,Chauhan,Joshi,Nautiyal,Negi,Pandey,Pant,Panwar,Rana,Rawat,Semwal"
    );

    /// <summary>
    /// The same word can be a last name for one people and a first name for another: Ranjan is a
    /// last name here and one of the men's names in Odia.
    /// </summary>
    static readonly People Bihari = new(
        Complexion.Brown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Choubey,Gupta,Jaiswal,Jha,Kashyap,Kesari,Kumar,Mandal,Mishra,Paswan,Prasad,Rai,Ranjan,Sahu,Singh,"
            + "Sinha,Thakur,Tiwari,Yadav"
    );

    /// <summary>
    /// Has the spelling Chouhan, where NorthernHindi, Himachali, Uttarakhandi and Gujarati have
    /// Chauhan. A search for one spelling misses the other.
    /// </summary>
    static readonly People CentralIndian = new(
        Complexion.Brown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Baghel,Chandel,Chouhan,Dubey,Jain,Malviya,Mishra,Patel,Patidar,Raghuvanshi,Rajput,Sahu,Sharma,"
            + "Singh,Solanki,Tiwari,Tomar,Verma,Yadav"
    );

    /// <summary>
    /// Gupta, Jha, Kumar, Prasad, Sahu and Singh are in Bihari too, with the same first names.
    /// Rahul Singh can thus come from either entry, and a finished name does not tell which people
    /// it was made from.
    /// </summary>
    static readonly People Jharkhandi = new(
        Complexion.Brown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Bhagat,Dewangan,Ekka,Gupta,Jha,Kujur,Kumar,Lakra,Mahato,Minz,Munda,Oraon,Prasad,Sahu,Singh,Soren,"
            + "Tigga,Tirkey,Toppo,Verma"
    );

    /// <summary>
    /// The lists are only roughly alphabetical, as Charan stands before Chahar here and Rathore
    /// before Ranawat. Code that reads them must not rely on sorted order, for instance for a
    /// binary search.
    /// </summary>
    static readonly People Rajasthani = new(
        Complexion.Brown,
        HindiMen,
        NorthIndianWomen,
        LastNames: "Bhati,Bishnoi,Charan,Chahar,Choudhary,Chundawat,Deora,Dhaka,Gehlot,Godara,Goyal,Gurjar,Hada,Jangid,"
            + "Jhala,Kachhwaha,Khandelwal,Kothari,Kumawat,Lodha,Maheshwari,Meena,Mehta,Nathawat,Purohit,Rathore,"
            + "Ranawat,Sankhla,Saini,Shekhawat,Sisodia,Solanki,Soni,Suthar,Tanwar,Vyas"
    );

    /// <summary>
    /// The 39 names in MarathiMen and the 38 last names allow 1482 combinations. One more last name
    /// adds 39 for men and 25 for women.
    /// </summary>
    static readonly People Marathi = new(
        Complexion.Brown,
        MarathiMen,
        NorthIndianWomen,
        LastNames: "Apte,Bhosale,Chavan,Dalvi,Deshmukh,Deshpande,Dhavale,Gaikwad,Gokhale,Jadhav,Joshi,Kadam,Kale,"
            + "Kamble,Kelkar,Khot,Kulkarni,Lele,Londhe,Mane,More,Naik,Nimbalkar,Pansare,Patil,Pawar,Pednekar,"
            + "Phadke,Rane,Salvi,Sathe,Sawant,Shelar,Shinde,Surve,Thorat,Ubale,Wagh"
    );

    /// <summary>
    /// Goa has two entries, so that Parsekar is paired with Marathi first names and Fernandes with
    /// those of GoanCatholic. In a single entry, Savio Parsekar would be possible.
    /// </summary>
    static readonly People GoanHindu = new(
        Complexion.Brown,
        MarathiMen,
        NorthIndianWomen,
        LastNames: "Borkar,Dessai,Gaonkar,Kamat,Lotlikar,Naik,Parab,Parsekar,Prabhu,Raikar,Sawant,Shirodkar,Tendolkar,"
            + "Velip,Verlekar"
    );

    /// <summary>
    /// Both lists of first names are written out, as no shared constant fits these last names. The
    /// 8 men and 20 last names allow 160 combinations, the 3 women 60.
    /// </summary>
    static readonly People GoanCatholic = new(
        Complexion.Brown,
        Men: "Agnelo,Clive,Francis,Joaquim,Lloyd,Melvin,Nelson,Savio",
        Women: "Blossom,Maria,Sharon",
        LastNames: "Almeida,Barreto,Braganza,Carvalho,Colaco,Costa,Cunha,Dias,Fernandes,Furtado,Gomes,Lobo,Mascarenhas,"
            + "Menezes,Noronha,Pereira,Pinto,Rebello,Rodrigues,Sequeira"
    );

    /// <summary>
    /// Men is named although a positional argument follows it. C# allows that only because Men
    /// stands in its own place in the parameter list; moved elsewhere, it would not compile.
    /// </summary>
    static readonly People Gujarati = new(
        Complexion.Brown,
        Men: "Akash,Alpesh,Bhargav,Bhavesh,Chirag,Darshan,Dhaval,Dhruvil,Hardik,Harshal,Hemal,Hiren,Jay,Jignesh,"
            + "Kalpesh,Karan,Kathan,Ketul,Kishan,Mehul,Milan,Mitesh,Nirav,Parth,Piyush,Priyank,Ripal,Rujul,Samit,"
            + "Smit,Tejas,Tirth,Urvil,Vatsal,Viral,Vishal,Yagnesh",
        NorthIndianWomen,
        LastNames: "Amin,Barot,Bhatt,Bhimani,Chaudhari,Chauhan,Chavda,Dabhi,Dave,Desai,Dholakia,Doshi,Gajjar,Gandhi,"
            + "Gohil,Hingrajia,Jadeja,Jani,Joshi,Kapadia,Makwana,Merai,Modi,Panchal,Pandya,Parikh,Parmar,Patel,"
            + "Prajapati,Raval,Rathod,Shah,Solanki,Soni,Thakkar,Trivedi,Vaghela,Zala"
    );

    /// <summary>
    /// Men have a list of their own, but women share NorthIndianWomen. Simran can therefore be
    /// followed by Sandhu here and by Deshmukh in Marathi.
    /// </summary>
    static readonly People Punjabi = new(
        Complexion.Brown,
        Men: "Abhijot,Amandeep,Arshdeep,Balkaran,Baltej,Charanjit,Daljit,Gitansh,Gurpreet,"
            + "Gurnoor,Harjot,Harnoor,Harpreet,Harvinder,Inderjit,Jashan,Jaskaran,Jaspreet,Jatinder,Karanvir,"
            + "Kuldeep,Lovedeep,Manpreet,Navdeep,Navjot,Parminder,Prabhjot,Ramandeep,Ranjit,Sandeep,"
            + "Satinder,Sukhwinder,Taranveer,Uday,Vishavjit",
        NorthIndianWomen,
        LastNames: "Aulakh,Bains,Bajwa,Bedi,Bhullar,Brar,Chahal,Cheema,Deol,Dhaliwal,Dhillon,Gill,Grewal,Hundal,Jaswal,"
            + "Johal,Kahlon,Kalra,Khurana,Mahajan,Mann,Marwaha,Pannu,Randhawa,Sandhu,Sangha,Sekhon,Sidhu,Singh,"
            + "Sodhi,Sohal,Thind,Tiwana,Toor,Virk,Walia"
    );

    /// <summary>
    /// MuslimWomen is declared with the world's peoples and serves Pakistani entries as well, so a
    /// name added there for them turns up in Kashmir too.
    /// </summary>
    static readonly People Kashmiri = new(
        Complexion.LightBrown,
        Men: "Aabid,Aadil,Aamir,Aqib,Arif,Asif,Basit,Danish,Fazil,Hilal,Imran,Irfan,Ishfaq,Javid,"
            + "Junaid,Kamran,Manzoor,Mehraj,Mohsin,Mudasir,Nasir,Owais,Parvaiz,Rashid,Rayees,Shafqat,"
            + "Shahid,Tahir,Umar,Waseem,Yawar,Zahid",
        MuslimWomen,
        LastNames: "Ahanger,Akhoon,Bhat,Dar,Ganai,Hajam,Iqbal,Khan,Khuroo,Lone,Magrey,Malik,Mir,Mushtaq,Naik,Nazir,"
            + "Qadri,Rather,Rasool,Sheikh,Shah,Sofi,Wagay,Wani,Yousuf,Zargar"
    );

    /// <summary>
    /// With 3 first names for men and 12 last names there are just 36 combinations, so the same
    /// full name soon comes up again.
    /// </summary>
    static readonly People Jammuite = new(
        Complexion.Brown,
        Men: "Jatin,Sahil,Shubham",
        NorthIndianWomen,
        LastNames: "Bakshi,Bhagat,Chib,Dogra,Gupta,Jamwal,Khajuria,Koul,Manhas,Pandit,Pundir,Raina"
    );

    /// <summary>
    /// Kaushik is a man's first name here but a last name in NorthernHindi and Haryanvi. Replacing
    /// a name throughout the lists could therefore change the wrong kind.
    /// </summary>
    static readonly People Bengali = new(
        Complexion.Brown,
        Men: "Abhishek,Abir,Amitava,Anirban,Aritra,Arka,Arnab,Avik,Ayan,Biswajit,Debashis,Debjit,Dipankar,"
            + "Indranil,Joydeep,Kaushik,Kunal,Manoj,Mainak,Niladri,Partha,Pinaki,Prasenjit,Pritam,Rajarshi,"
            + "Ranadeep,Ritwik,Sandipan,Sayan,Shubhadeep,Soumik,Soumya,Subhajit,Sudip,Sujoy,Suman,Suvendu,Tamal,"
            + "Tirthankar",
        EasternIndianWomen,
        LastNames: "Adhikari,Bagchi,Banerjee,Basu,Bhattacharya,Bhowmik,Biswas,Bose,Chakraborty,Chatterjee,Dasgupta,"
            + "Datta,Deb,Dey,Ghosh,Ghoshal,Guha,Halder,Kar,Kundu,Lahiri,Mahapatra,Maity,Majumdar,Mallick,Mandal,"
            + "Mitra,Mukherjee,Nandi,Pal,Paul,Roy,Saha,Samanta,Sarkar,Sen,Sengupta,Sinha"
    );

    /// <summary>
    /// Santanu and Shantanu both occur, as do Mahapatra and Mohapatra. If names are picked with
    /// equal chances, such a pair gets two shares where other names get one.
    /// </summary>
    static readonly People Odia = new(
        Complexion.Brown,
        Men: "Abhishek,Alok,Amiya,Anurag,Arabinda,Bibhuti,Bikash,Biplab,Biswajit,Chinmay,Debabrata,Debasish,"
            + "Dhiraj,Govinda,Jyoti,Kartik,Lagnajit,Manoranjan,Natraj,Nilamadhab,Pabitra,Prayash,Prasanta,Pratik,"
            + "Rajesh,Ranjit,Ranjan,Sambit,Sandeep,Santanu,Shantanu,Sourav,Subhransu,Sujit,Suryakant,Swastik,Tapan",
        EasternIndianWomen,
        LastNames: "Acharya,Barik,Behera,Biswal,Champati,Das,Dash,Dehury,Giri,Hota,Jena,Kar,Khuntia,Lenka,Mahapatra,"
            + "Majhi,Mallik,Mishra,Mohanty,Mohapatra,Naik,Nanda,Nayak,Padhi,Panda,Panigrahi,Parida,Patnaik,"
            + "Pradhan,Raut,Routray,Sahoo,Samal,Samantray,Satapathy,Senapati,Sethi,Swain"
    );

    /// <summary>
    /// The spelling here is Choudhury; Rajasthani has Choudhary and BengaliMuslim has Chowdhury.
    /// These are independent entries, and a change to one leaves the others as they are.
    /// </summary>
    static readonly People Assamese = new(
        Complexion.Brown,
        Men: "Abhilash,Abinash,Amlan,Anurag,Arindam,Arup,Bhargab,Bikash,Bipul,Biswadeep,Chinmoy,Dhrubajyoti,"
            + "Dipjyoti,Gitartha,Gunjan,Hrishikesh,Jitu,Jyotishman,Kunal,Kaustav,Manash,Mrinmoy,Nabajyoti,"
            + "Nihar,Parag,Pranjal,Pritam,Rahul,Riyan,Rituraj,Sanjib,Saurav,Sibsankar,Sumit,Swarupam,Subham,"
            + "Trinayan",
        EasternIndianWomen,
        LastNames: "Baishya,Barman,Baruah,Basumatary,Bezbaruah,Bhuyan,Boro,Borah,Bordoloi,Borgohain,Chetia,Choudhury,"
            + "Chaliha,Daimary,Das,Deka,Doley,Dutta,Gogoi,Goswami,Hazarika,Kakati,Kalita,Konwar,Lahkar,"
            + "Mahanta,Medhi,Nath,Pegu,Phukan,Rajbongshi,Saikia,Sarmah,Sonowal,Talukdar,Thakuria"
    );

    /// <summary>
    /// Has some of the longest names: Muralidharan Chandrasekar is 25 characters with the space.
    /// Keep this in mind where a full name must fit a limit or a column.
    /// </summary>
    static readonly People Tamil = new(
        Complexion.Brown,
        Men: "Anand,Aravind,Arun,Ashwath,Balaji,Barath,Dinesh,Ganapathi,Gokul,Hari,Jagadeesan,Karthik,Kishore,"
            + "Lokesh,Madhan,Manikandan,Mukunth,Muralidharan,Nagaraj,Narayanan,Naveen,Prabhu,Pradeep,Prasanna,"
            + "Ragul,Rajesh,Ramkumar,Sanjeev,Saravanan,Sathish,Selvam,Senthil,Sibi,Surya,Tamilselvan,Udhay,"
            + "Vasanth,Vignesh,Yogesh",
        SouthIndianWomen,
        LastNames: "Anbarasu,Arumugam,Chandrasekar,Duraisamy,Elango,Ganesan,Govindan,Ilango,Jayaraman,Kannan,Krishnan,"
            + "Kumaran,Loganathan,Mani,Manoharan,Murugan,Muthusamy,Nagarajan,Natarajan,Palanisamy,Pandian,"
            + "Periyasamy,Perumal,Raghavan,Rajendran,Ramanathan,Ravichandran,Sekar,Selvaraj,Shanmugam,Sivakumar,"
            + "Srinivasan,Subramanian,Sundaram,Thangavel,Venkatesan,Vijayakumar"
    );

    /// <summary>
    /// Rao and Reddy are in Kannada too, and both entries use SouthIndianWomen, so Lakshmi Reddy
    /// can come from either.
    /// </summary>
    static readonly People Telugu = new(
        Complexion.Brown,
        Men: "Ajay,Anirudh,Ashwin,Bhanu,Bhaskar,Chaitanya,Charan,Girinath,Harish,Jagadeesh,Karan,Karthikeya,"
            + "Kiran,Lalith,Mahesh,Manish,Naveen,Nitish,Pavan,Phani,Prasanth,Praneeth,Rahul,Ravi,Ravindra,Rohith,"
            + "Sai,Sandeep,Saketh,Sashikanth,Sravan,Srikar,Sumanth,Tanay,Teja,Uday,Venkat,Vijay,Yashwanth",
        SouthIndianWomen,
        LastNames: "Akula,Bandaru,Bathula,Bezawada,Boddu,Chowdary,Dasari,Ganta,Goud,Gudla,Injam,Kancharla,"
            + "Katragadda,Kolla,Konda,Kurapati,Maddela,Mallela,Mamidi,Nallapati,Naidu,Pasupuleti,Penmetsa,Potluri,"
            + "Raju,Rao,Reddy,Sastry,Surapaneni,Talluri,Thota,Tummala,Vallabhaneni,Varma,Vemula,Yarlagadda"
    );

    /// <summary>
    /// Kulkarni and Patil are also Marathi last names. The first name makes the difference: Prajwal
    /// Patil comes from here, Omkar Patil from Marathi.
    /// </summary>
    static readonly People Kannada = new(
        Complexion.Brown,
        Men: "Abhinav,Akshay,Anil,Aneesh,Bharath,Chethan,Darshan,Deepak,Ganesh,Girish,Gopal,Harsha,Kiran,"
            + "Krishna,Kushal,Lochan,Manjunath,Manoj,Mithun,Nihal,Pavan,Prajwal,Prateek,Praveen,Raghu,"
            + "Rakshith,Ravikumar,Rohan,Sharath,Shashank,Shivakumar,Suhas,Sujay,Suresh,Vinay,Vishwas,Yeshwanth",
        SouthIndianWomen,
        LastNames: "Acharya,Appanna,Aradhya,Basavaraj,Bhat,Belliappa,Devaiah,Gowda,Gurunath,Hebbar,Hegde,Hiremath,"
            + "Iyengar,Jois,Kamath,Karanth,Kulkarni,Kunder,Mallya,Murthy,Nadig,Nayak,Pai,Patil,Poojary,Prabhakar,"
            + "Rai,Ramaiah,Rao,Reddy,Shenoy,Shetty,Srinath,Swamy,Upadhya,Urs,Venkatesh"
    );

    /// <summary>
    /// Kerala has three entries, which keep Nair, Varghese and Basheer each with matching first
    /// names. How many players each gets cannot be seen from the length of its lists.
    /// </summary>
    static readonly People KeralaHindu = new(
        Complexion.Brown,
        Men: "Abhijith,Akhil,Ajith,Amal,Anand,Anoop,Arun,Ashok,Biju,Deepu,Dileep,Gokul,Midhun,Nidheesh,"
            + "Nikhil,Prasanth,Rahul,Renjith,Rohan,Sachin,Sandeep,Sreejith,Unni,Vaisakh,Vinod,Vishnu,Vivek",
        SouthIndianWomen,
        LastNames: "Achuthan,Babu,Chandran,Gopinath,Govind,Krishnan,Kurup,Madhavan,Manoharan,Menon,Mohanan,Nair,"
            + "Nambiar,Panicker,Pillai,Rajan,Raveendran,Sasidharan,Thampi,Unnikrishnan,Varma,Vijayan,Warrier"
    );

    /// <summary>
    /// Joseph is both a first and a last name here, so Joseph Joseph is one of the 70 combinations
    /// for men.
    /// </summary>
    static readonly People KeralaChristian = new(
        Complexion.Brown,
        Men: "Basil,Jobin,Joseph,Robin,Sijo",
        Women: "",
        LastNames: "Chacko,Cherian,George,Jacob,James,John,Joseph,Kurian,Mathew,Paul,Philip,Poulose,Thomas,Varghese"
    );

    /// <summary>
    /// Men have 3 first names and 6 last names, which makes 18 combinations. The 20 names in
    /// MuslimWomen allow 120.
    /// </summary>
    static readonly People KeralaMuslim = new(
        Complexion.Brown,
        Men: "Faisal,Mohammed,Salman",
        MuslimWomen,
        LastNames: "Basheer,Haneefa,Hameed,Nizar,Rasheed,Salim"
    );

    /// <summary>
    /// Takes its women from the list that Nepali uses, but spells last names in its own way: Limboo
    /// and Mangar, where Nepali has Limbu and Magar.
    /// </summary>
    static readonly People Gorkha = new(
        Complexion.Brown,
        Men: "Akhilesh,Anwesh,Ashish,Bijay,Bibek,Chitiz,Deepu,Nilesh,Pankaj,Sumit,Varun",
        NepaliWomen,
        LastNames: "Basnet,Chettri,Darnal,Gurung,Limboo,Mangar,Pradhan,Rai,Subba,Tamang,Thapa"
    );

    /// <summary>
    /// Sonam is a first name here and a last name in Arunachali, so the two lists must not be
    /// merged.
    /// </summary>
    static readonly People Bhutia = new(
        Complexion.LightBrown,
        Men: "Dorjee,Gyalpo,Jigme,Karma,Lakpa,Mandup,Mingma,Nima,Palzor,Passang,Pemba,Phurba,Rinchen,Sonam,"
            + "Tashi,Tenzing,Thinley,Tsering,Ugen",
        Women: "",
        LastNames: "Bhutia,Gyatso,Lama,Lepcha,Namgyal,Sherpa,Wangdi,Yonzon"
    );

    // the name of the clan comes first
    static readonly People Arunachali = new(
        Complexion.LightBrown,
        Men: "Bamang,Licha,Nabam,Taba,Tana,Techi",
        Women: "",
        LastNames: "Abo,Doria,Neri,Sonam,Tado,Tagru,Tama,Tapu,Tara,Tatu"
    );

    /// <summary>
    /// Andrew, James and Michael are in Irish too. The entry a first name is taken from decides
    /// what follows it: Lyngdoh or Syiem here, Murphy or Walsh there.
    /// </summary>
    static readonly People Khasi = new(
        Complexion.LightBrown,
        Men: "Abender,Andrew,Bobby,Donbor,Gabriel,James,John,Larry,Mark,Michael,Peter,Stephen",
        Women: "",
        LastNames: "Kharbuli,Khongwir,Kurbah,Lyngdoh,Marwein,Nongrum,Pakyntein,Pala,Rymbai,Shullai,Sohtun,Syiem,"
            + "Tariang"
    );

    /// <summary>
    /// The 5 first names and 4 last names allow only 20 combinations, so every name added here has
    /// a large effect on how often the others occur.
    /// </summary>
    static readonly People Garo = new(
        Complexion.LightBrown,
        Men: "Chengkam,David,Dippu,Dominic,Nathan",
        Women: "",
        LastNames: "Marak,Momin,Sangma,Shira"
    );

    /// <summary>
    /// Jacob is a first name here, while KeralaChristian has it as a last name.
    /// </summary>
    static readonly People Mizo = new(
        Complexion.LightBrown,
        Men: "Benjamin,Ezra,Jacob,Jehu,Lalhmangaiha,Lalnunmawia,Lalruatfela,Samuel,Simon,Vanlalruata,Zothansanga",
        Women: "",
        LastNames: "Chhangte,Fanai,Hmar,Hnamte,Khiangte,Pachuau,Ralte,Sailo"
    );

    /// <summary>
    /// Ao has two letters, fewer than the three characters that NameRules.CheckManager asks for.
    /// Together with a first name it is long enough: Paul Ao has seven.
    /// </summary>
    static readonly People Naga = new(
        Complexion.LightBrown,
        Men: "Hokaito,Imliwati,Jonathan,Joseph,Moakumba,Nagaho,Nzan,Paul,Temjen,Thomas",
        Women: "",
        LastNames: "Angami,Ao,Chishi,Imchen,Jamir,Kikon,Longkumer,Lotha,Murry,Odyuo,Pongener,Sema,Tetseo,Yeptho,"
            + "Zhimomi"
    );

    /// <summary>
    /// Singh occurs here as well as in the northern lists, but after first names such as Ibomcha
    /// and Tomba, which no other entry has.
    /// </summary>
    static readonly People Manipuri = new(
        Complexion.LightBrown,
        Men: "Ajay,Amarjit,Basanta,Bidyananda,Bikash,Bishworjit,Bonny,Dinesh,Ghanashyam,Heramba,Ibomcha,"
            + "Homendro,Johnson,Karnajit,Kishan,Langlonyamba,Loken,Narising,Naresh,Nitesh,"
            + "Prafullomani,Priyojit,Rex,Robert,Romen,Ronald,Rohen,Sanjit,Sadananda,Somorjit,Surchandra,"
            + "Tomba,Ulenyai,Yashpal",
        Women: "",
        LastNames: "Akoijam,Ahanthem,Angom,Chanambam,Chongtham,Gurumayum,Haobam,Heikrujam,Irom,Keisham,"
            + "Khaidem,Khangembam,Kongbam,Konjengbam,Laishram,Leimapokpam,Longjam,Lukram,Maibam,Meitei,"
            + "Moirangthem,Naorem,Ngangom,Ningombam,Ningthoujam,Oinam,Pangambam,Rajkumar,Salam,Sapam,Singh,Soibam,"
            + "Thangjam,Thokchom,Thounaojam,Wahengbam,Yumnam"
    );
}
