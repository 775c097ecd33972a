Console.WriteLine("Eightfold");
