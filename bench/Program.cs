using Bench;

Table.Begin();
PlayRows.Run();
return Table.End();
